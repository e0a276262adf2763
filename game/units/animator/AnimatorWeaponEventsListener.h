#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class PoolsStorage;

/// For clips that fire a weapon themselves: `call ShootEffects .5`. Normal shots are shown by the weapon.
class AnimatorWeaponEventsListener : public Component {
public:
    void Construct(PoolsStorage* poolsStorage) { _poolsStorage = poolsStorage; }
    void ShootEffects();

protected:
    void OnAnimationEvent(std::string_view name, std::string_view text) override;

private:
    PoolsStorage* _poolsStorage = nullptr;

    DESCRIBED(AnimatorWeaponEventsListener)
};

}  // namespace game
