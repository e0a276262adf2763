#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "game/units/loot/Throwable.h"

namespace game {

class IResource;

/// A piece that lies there for a moment and then flies back to where it came from. It grants nothing.
class WorldLoot : public Throwable {
public:
    void OnThrow(Transform* source) override;
    void Release() override;

private:
    Routine FlyBack();
    Vector3 TargetPosition() const;

    Vector3 targetOffset{0, 0.5f, 0};
    Vector2 cycleDuration{0.7f, 0.8f};   // s of rest, s of flight
    float targetVerticalOffset = 0.62f;  // m, times the target's height
    Ref<Transform> _target;

    DESCRIBED(WorldLoot)
};

struct ResourceLootParticle {
    std::shared_ptr<IResource> resource;  // its amount doesn't matter
    std::string key;                      // of the pool

    DESCRIBED(ResourceLootParticle)
};
/// Which pieces represent which resource.
struct WorldLootParticlesConfig {
    const std::string& GetResourceParticleKey(const IResource& wanted) const;  // empty: none

    std::vector<ResourceLootParticle> settings;

    DESCRIBED(WorldLootParticlesConfig)
};

}  // namespace game
