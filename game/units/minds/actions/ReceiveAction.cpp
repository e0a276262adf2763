#include "game/units/minds/actions/ReceiveAction.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/Delivery.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE_DERIVED(ReceiveActionConfig, BaseActionConfig, catching, thanking)

using Keys = WorldStateUtility;

namespace {

constexpr float Flight = 0.7f;  // s

/// It flies into his hand, whatever he does meanwhile, and stays there for as long as he is in the street.
Task<> ThrowAsync(Ref<SceneObject> thing, Vector3 from, Ref<IUnit> person) {
    constexpr float Height = 1.2f;  // m
    constexpr Vector3 InHand{0, -0.12f, 0};
    const Ref<Transform> hand = person->Animator()->GetBone(HumanBone::LeftHand);
    const auto areThere = [&] { return thing && hand && person && person->IsActive(); };
    for (float time = 0; time < Flight && areThere(); time += Clock::Delta()) {
        const float share = time / Flight;
        const Vector3 arc{0, Height * 4 * share * (1 - share), 0};
        thing->GetTransform().SetPosition(Lerp(from, hand->Position(), share) + arc);
        co_await NextFrame{};
    }
    if (areThere()) {
        thing->GetTransform().SetParent(hand.Get(), false);
        thing->GetTransform().SetLocalPosition(InHand);
        thing->GetTransform().SetLocalRotation(Quaternion{1, 0, 0, 0});
    }
    while (areThere()) co_await NextFrame{};
    if (thing) thing->Destroy();
}

}  // namespace

PooledState ReceiveActionConfig::Effects() const { return WorldState::Instantiate({{Keys::HasDelivery, true}}); }
std::shared_ptr<IAction> ReceiveActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<ReceiveAction>();
}

bool ReceiveAction::IsAvailable() const {
    const auto* crimes = UnitAgentSensorStorage::Of(Self().Unit())->Get<CrimeSensor>();
    return crimes == nullptr || !crimes->IsUnderFire();
}
const IVehicle* ReceiveAction::Car() const {
    const Ref<Delivery>& awaited = Blackboard().Awaited;
    return awaited && awaited->IsDue() ? awaited->Car() : nullptr;
}
std::span<const PooledState> ReceiveAction::GetSettings(const ActionStackData& stackData) {
    if (!stackData.goalState->HasKey(Keys::HasDelivery) || Car() == nullptr || !IsAvailable()) {
        return EmptySettingsSet();
    }
    _settings->Set(Keys::TargetPosition, stackData.currentState->Get(Keys::SpawnPosition));
    return SettingsSet();
}

void ReceiveAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    _phase = Phase::Waiting;
    Self().Movement().StopMovement();
}
ActionProgressState ReceiveAction::OnRun() {
    constexpr float Near = 9;              // m
    constexpr Vector3 Window{0, 1.4f, 0};  // m
    if (_isInterrupted) return ActionProgressState::Interrupted;
    const IUnit& own = *Self().Unit();
    if (_phase == Phase::Waiting) {
        const IVehicle* car = Car();
        if (car == nullptr) return ActionProgressState::Interrupted;
        if (Distance(car->Position(), own.Body()->Position()) < Near) Catch(car->Position() + Window);
    } else if (_phase == Phase::Catching) {
        own.Movement()->LookAtTarget(_window);
        if (Clock::Time() >= _endTime) {
            _phase = Phase::Thanking;
            _endTime = Clock::Time() + own.Animator()->SetTrigger(Config().thanking);
        }
    } else if (Clock::Time() >= _endTime) {
        return ActionProgressState::Complete;
    }
    return ActionProgressState::Running;
}
void ReceiveAction::Catch(Vector3 from) {
    _phase = Phase::Catching;
    _window = from;
    _endTime = Clock::Time() + Flight;
    Self().Unit()->State()->ActionTriggered();  // or he might stretch in place of thanking
    Self().Unit()->Animator()->SetTrigger(Config().catching);
    ThrowAsync(Blackboard().Awaited->Take(), from, Self().Unit()).Forget();
}

}  // namespace game
