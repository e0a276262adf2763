#include "game/camera/CameraRigFromAbove.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/camera/SingleCamera.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IUnitAroundDetector.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(CameraRigFromAbove, CameraRigPlayerProvider, Tilt, Distance, Seconds)
DESCRIBE_DERIVED(CameraRigFallenPlayer, CameraRigFromAbove)
DESCRIBE_DERIVED(CameraRigBrawl, CameraRigFromAbove)

using Known = UnitAttributesUtility;

void CameraRigFromAbove::OnStage(RigCamera&, RigStage stage, RigState&, float seconds) {
    ThirdPersonBody* body = stage == RigStage::Body ? FollowComponent() : nullptr;
    if (body == nullptr || seconds <= 0) return;
    const IUnit* player = Player();
    const bool isWanted = player != nullptr && player->IsExist() && !player->State()->InVehicle() && IsWanted(*player);
    const float before = SmoothStep(0, 1, _share);
    const bool isBroughtBack = player != nullptr && !player->IsActive();  // behind a black screen
    _share = MoveTowards(_share, isWanted ? 1.0f : 0.0f, isBroughtBack ? 1 : seconds / Seconds);
    const float gained = SmoothStep(0, 1, _share) - before;
    body->Tilt += Tilt * gained;
    body->Distance += Distance * gained;
}

bool CameraRigFallenPlayer::IsWanted(const IUnit& player) {
    return player.State()->IsDead() || Known::HasAttribute(&player, Known::Dying) ||
           Known::HasAttribute(&player, Known::Laying);
}

bool CameraRigBrawl::IsWanted(const IUnit& player) {
    constexpr float Near = 5;  // m
    if (!player.State()->InBattle().Value() || Known::HasAttribute(&player, Known::HasGun)) return false;
    if (!_around) _around = player.Body()->Transform()->Object().GetInChildren<IUnitAroundDetector>(true);
    return _around && std::ranges::any_of(_around->UnitsAround(), [&player](const Ref<IUnit>& one) {
               return one && one->IsActive() && !one->State()->IsDead() && UnitUtils::IsFoeOfHero(*one) &&
                      engine::Distance(one->Body()->Position(), player.Body()->Position()) < Near;
           });
}

}  // namespace game
