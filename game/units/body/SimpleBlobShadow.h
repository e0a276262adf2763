#pragma once
#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/physics/CastBatch.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

/// A round shadow on the ground below somebody. It finds the ground with a ray whose result is read one frame later.
class SimpleBlobShadow : public Component, public ISimplifyCalculationHandler {
public:
    Renderer* Shadow() const;
    void ChangeVisibility(bool isVisible);
    void SetSimplificationLevel(int level) override;  // only level 0 has a shadow
    void SetScale(float floorDistance);               // m

    Ref<Transform> FollowBone;

protected:
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    bool IsGroundKnown() const;

    float BlobShadowSize = 1;  // m
    float DistanceScale = 2;   // m of height that widen it by 1 m
    float offset = 0.1f;       // m above the ground
    std::uint32_t GroundLayerMask = 0;
    float rayDist = 5;  // m

    CastBatch _ray;
    bool _isSimplified = false;
    bool _isVisible = true;
    mutable Ref<Renderer> _shadow;
    Vector3 _hit{0};  // where the ray met the ground
    Vector3 _askedFrom{0};
    bool _hasGround = false;

    DESCRIBED(SimpleBlobShadow)
};

}  // namespace game
