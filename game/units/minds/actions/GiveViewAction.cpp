#include "game/units/minds/actions/GiveViewAction.h"

#include <optional>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/minds/actions/CompanyInView.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"

namespace game {

DESCRIBE_DERIVED(GiveViewActionConfig, BaseActionConfig)

using Keys = WorldStateUtility;

PooledState GiveViewActionConfig::Effects() const { return WorldState::Instantiate({{Keys::GivesView, true}}); }
std::shared_ptr<IAction> GiveViewActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<GiveViewAction>();
}

std::span<const PooledState> GiveViewAction::GetSettings(const ActionStackData& stackData) {
    constexpr float Near = 4;  // m
    const Camera* camera = Camera::Main();
    if (!stackData.goalState->HasKey(Keys::GivesView) || camera == nullptr) return EmptySettingsSet();
    const Subject& player = camera->Shown;
    const bool isOnFoot = player.IsSomebody() && player.Own[1] == nullptr;
    if (!isOnFoot) return EmptySettingsSet();
    const Vector3 eye = camera->GetTransform().Position(), own = Self().GetTransform().Position();
    const Vector3 at{player.Middle.x, player.Foot, player.Middle.z};
    if (Distance(own, at) > Near || CompanyInView::IsWellPlaced(eye, at, own)) return EmptySettingsSet();
    const std::optional<Vector3> place = CompanyInView::FindPlace(eye, at, own);
    if (!place) return EmptySettingsSet();
    _place = *place;
    return SettingsSet();
}

void GiveViewAction::OnStart(const WorldState&) {
    constexpr float Patience = 4;  // s
    _isInterrupted = false;
    _givesUpAt = Clock::Time() + Patience;
}
ActionProgressState GiveViewAction::OnRun() {
    if (_isInterrupted || Clock::Time() > _givesUpAt) return ActionProgressState::Interrupted;
    return Self().Movement().Move(_place, false) ? ActionProgressState::Complete : ActionProgressState::Running;
}
void GiveViewAction::OnFinish() { Self().Movement().StopMovement(); }

}  // namespace game
