/*
 * Decides what follows once a unit is dead, with one handler for the hero and one for all others.
 * The hero's death plays a sound, is reported and completes at once. An NPC first loses its AI; an
 * invisible one is then removed immediately, while a visible one comes to rest, flickers and only
 * then is switched off. Both end by firing the death complete event.
 */
#include "game/Units/CoreUnit/DeathListener/DeathHandlers.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/Analytic/Analytics.h"
#include "game/Audio/GlobalAudioPlayer.h"
#include "game/DefaultUtils/Coroutines/CoroutineExtention.h"
#include "game/DefaultUtils/Coroutines/ICoroutineContainer.h"
#include "game/Units/CoreUnit/Animator/IUnitAnimator.h"
#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Ragdolls/IRagdoll.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Units/TestShooterMechanics/IWeaponController.h"

namespace game {

namespace {

constexpr float TimeToRest = 10;  // longest wait for a ragdoll, counted in frame times at each look
constexpr float LookAgain = 0.2f;
constexpr float FlickerSeconds = 1;

}  // namespace

std::shared_ptr<IDeathHandler> DeathHandlerUtility::GetDeathController(IUnit* unit, SignalBus* signalBus) {
    if (unit->IsPlayer()) return MakeShared<PlayerDeathHandler>(unit, signalBus);
    return MakeShared<NPCDeathHandler>(unit, signalBus);
}

void PlayerDeathHandler::OnDeathComplete(std::string_view reason) {
    GlobalAudioPlayer::PlaySFXAtPosition(Unit->DeathSound(), Unit->Body()->Position());
    Analytics::PlayerDead(std::string(reason));
    FireDeathCompleteEvent();
}

void NPCDeathHandler::OnDeathComplete(std::string_view) {
    // An NPC that no longer exists gets no cleanup and no complete event.
    if (Unit == nullptr || !Unit->IsExist()) return;
    Unit->NpcController()->SetEnableAI(false);
    // Nothing would be seen of a flicker, so removal and event happen within the same call.
    if (UnitAttributesUtility::HasAttribute(Unit.Get(), UnitAttributesUtility::Invisible)) {
        DisableWeapon();
        DisableUnit();
        FireDeathCompleteEvent();
    } else {
        FlickRoutine().Start(Flicker());
    }
}

// Runs in the shared container, so Revive can stop it at any of its waits.
Routine NPCDeathHandler::Flicker() {
    // Looked up anew each time, because the animator or its ragdoll may be gone after a wait.
    auto ragdoll = [this] { return Unit->HasAnimator() ? Unit->Animator()->Ragdoll() : nullptr; };
    bool isRagdolled = ragdoll() != nullptr && ragdoll()->IsRagdolled();
    if (isRagdolled) {
        // Gives the ragdoll a moment to start moving before it is first asked whether it is
        // stable.
        co_await Seconds{LookAgain};
        for (float time = 0; time < TimeToRest && ragdoll() != nullptr && !ragdoll()->IsStabilized();) {
            co_await Seconds{LookAgain};
            // Adds one frame time per look, not the 0.2 seconds waited: at 60 frames a second the
            // limit of 10 is reached after about 600 looks.
            time += Clock::Delta();
        }
    }
    if (Unit->HasAnimator() && Unit->Animator()->IsExist()) {
        DisableWeapon();
        // A ragdoll has already had its time to settle, so the body stays for a shorter while.
        float delay = isRagdolled ? 0.5f : 2.0f;
        if (UnitAttributesUtility::HasAttribute(Unit.Get(), UnitAttributesUtility::DisableDeathFlickering)) {
            // Waits as long as delay and flicker together: 0.5 + 1 = 1.5 seconds after a ragdoll,
            // 2 + 1 = 3 without one.
            co_await Seconds{delay + FlickerSeconds};
        } else {
            std::vector<Ref<Renderer>> renderers;
            for (Renderer* renderer : Unit->Animator()->ActiveRenderers()) renderers.emplace_back(renderer);
            co_await CoroutineExtention::FlickerCoroutine(std::move(renderers), delay, FlickerSeconds);
        }
    }
    DisableUnit();
    FireDeathCompleteEvent();
}

void NPCDeathHandler::DisableWeapon() {
    IWeaponController* weapons = Unit->WeaponController();
    if (weapons != nullptr && weapons->HasWeapon()) weapons->HideWeapon();
}

void NPCDeathHandler::DisableUnit() {
    // Checked again, since Flicker gets here only after waits.
    if (Unit == nullptr || !Unit->IsExist()) return;
    if (Transform* body = Unit->Body()->Transform()) body->Object().SetActive(false);
}

}  // namespace game
