#include "game/camera/CameraRigFallenPlayer.h"

#include "engine/base/Math.h"
#include "engine/camera/SingleCamera.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(CameraRigFallenPlayer, CameraRigPlayerProvider, Tilt, Distance, Seconds)

bool CameraRigFallenPlayer::IsPlayerDown() {
    using Known = UnitAttributesUtility;
    const IUnit* player = Player();
    return player != nullptr && player->IsExist() && !player->State()->InVehicle() &&
           (player->State()->IsDead() || Known::HasAttribute(player, Known::Dying) ||
            Known::HasAttribute(player, Known::Laying));
}

void CameraRigFallenPlayer::OnStage(RigCamera&, RigStage stage, RigState&, float seconds) {
    ThirdPersonBody* body = stage == RigStage::Body ? FollowComponent() : nullptr;
    if (body == nullptr || seconds <= 0) return;
    const float before = SmoothStep(0, 1, _share);
    _share = MoveTowards(_share, IsPlayerDown() ? 1.0f : 0.0f, seconds / Seconds);
    const float gained = SmoothStep(0, 1, _share) - before;
    body->Tilt += Tilt * gained;
    body->Distance += Distance * gained;
}

}  // namespace game
