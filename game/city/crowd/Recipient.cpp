#include "game/city/crowd/Recipient.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE_DERIVED(Recipient, PlacedPerson, car, load)

namespace {

bool IsThere(const Ref<IUnit>& person) { return person && person->IsActive() && !person->State()->IsDead(); }

/// He carries it for as long as he is in the street.
Task<> KeepAsync(Ref<SceneObject> thing, Ref<IUnit> owner) {
    while (thing && owner && owner->IsActive()) co_await NextFrame{};
    if (thing) thing->Destroy();
}

}  // namespace

/// He keeps his place while the player drives. From somebody on foot, he may have to run away.
Routine Recipient::Act(Ref<IUnit> person) {
    constexpr int Wave = 4;
    constexpr float Window = 1.4f;  // m
    _person = person;
    const IVehicle* arrived = nullptr;
    while (arrived == nullptr) {
        if (!IsThere(person)) {
            if (person && person->State()->IsDead()) co_return;
            co_await Seconds{1};
            StartRoutine(Come());  // the player has only gone away for a while
            co_return;
        }
        const bool isOnFoot = Player() != nullptr && !Player()->State()->InVehicle();
        if (person->NpcController()->EnableAI() != isOnFoot) person->NpcController()->SetEnableAI(isOnFoot);
        co_await NextFrame{};
        if (IsThere(person)) arrived = ArrivedCar();
    }
    person->NpcController()->SetEnableAI(false);
    const Vector3 from = arrived->Position() + Vector3{0, Window, 0};
    co_await Catch(from);
    if (!IsThere(person)) co_return;
    co_await Seconds{person->Animator()->SetTrigger("Emote", Wave)};
    if (IsThere(person)) person->NpcController()->SetEnableAI(true);
}

void Recipient::OnDestroyed() {
    if (IsThere(_person)) _person->NpcController()->SetEnableAI(true);
}

const IVehicle* Recipient::ArrivedCar() const {
    constexpr float Near = 9;  // m
    const IVehicle* driven = Player() == nullptr ? nullptr : Player()->State()->CurrentVehicle();
    const bool isHere = driven != nullptr && driven->VehicleName() == car &&
                        Distance(driven->Position(), _person->Body()->Position()) < Near;
    return isHere ? driven : nullptr;
}

Routine Recipient::Catch(Vector3 from) {
    constexpr float Flight = 0.7f, Height = 1.2f;  // s, m
    constexpr Vector3 InHand{0, -0.12f, 0};
    Transform* hand = _person->Animator()->GetBone(HumanBone::LeftHand);
    if (!load || hand == nullptr) co_return;
    const Ref<SceneObject> thing = load;
    thing->GetTransform().SetParent(nullptr);
    thing->SetActive(true);
    KeepAsync(thing, _person).Forget();
    _person->Animator()->SetTrigger("Interaction", 0);
    for (float time = 0; time < Flight && thing && IsThere(_person); time += Clock::Delta()) {
        const float share = time / Flight;
        const Vector3 arc{0, Height * 4 * share * (1 - share), 0};
        thing->GetTransform().SetPosition(Lerp(from, hand->Position(), share) + arc);
        _person->Movement()->LookAtTarget(from);
        co_await NextFrame{};
    }
    if (!thing || !_person) co_return;
    thing->GetTransform().SetParent(hand, false);
    thing->GetTransform().SetLocalPosition(InHand);
    thing->GetTransform().SetLocalRotation(Quaternion{1, 0, 0, 0});
}

}  // namespace game
