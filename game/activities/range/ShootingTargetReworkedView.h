#pragma once
#include <optional>
#include <vector>

#include "engine/base/Color.h"
#include "engine/loop/Routine.h"
#include "engine/tween/Tween.h"
#include "game/common/Ids.h"
#include "game/units/IDamagable.h"
#include "game/units/animator/HitBoxType.h"
#include "game/units/damage/ImpactData.h"
#include "game/units/shooting/aim/AimTargets.h"

namespace engine {
class Renderer;
}

namespace game {

class IAssetDatabase;
class Ragdoll;
class ShootingRangeReworkedController;
struct ShootingTargetReworked;

/// A target that comes out of its hiding place and scores only once.
class ShootingTargetReworkedView : public GenericAimTarget {
public:
    void Initialize(ShootingRangeReworkedController* controller, const ShootingTargetReworked* info,
                    IAssetDatabase* assetDatabase);
    Event<>& OnTargetDestroyed() { return _onDestroyed; }
    void StartLoop();
    void TakeHit(int score, HitBoxType hitBoxType, Vector3 hitPosition, const std::optional<ImpactData>& impactData);
    void Clear();
    bool IsValid() const override;
    Vector3 AimPoint() const override;

private:
    Routine Loop();
    Routine Disable();
    void Paint(Color color);

    Ref<Ragdoll> targetRagdoll;
    GameObjectAssetId hitVFXAssetId;  // may be missing
    std::vector<Ref<Renderer>> skinnedMeshRenderers;
    Ref<ShootingRangeReworkedController> _shootingRangeController;
    const ShootingTargetReworked* _info = nullptr;
    const SceneObject* _hitVFX = nullptr;
    Event<> _onDestroyed;
    Routine _loop, _disableRoutine;
    Tween _way;  // the movement out of the hiding place
    bool _isScoreSent = false;
    bool _isInitialized = false;

    DESCRIBED(ShootingTargetReworkedView)
};

/// A part of a target with its score. A negative score means it shouldn't be shot.
class ShootingTargetHitBox : public Component, public IDamagable {
public:
    IDamagableMemory* DamagableMemory() const override { return nullptr; }
    void TakeHit(DamageObject* damage) override;
    bool IsHeadToHit() const { return type == HitBoxType::Head && score > 0 && _targetReworkedView->IsValid(); }

private:
    int score = 0;
    ShootingTargetReworkedView* _targetReworkedView = nullptr;
    HitBoxType type = HitBoxType::Chest;

    DESCRIBED(ShootingTargetHitBox)
};

}  // namespace game
