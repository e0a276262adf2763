#include "game/units/death/DeathHandlers.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/ICoroutineContainer.h"
#include "game/common/statistics/Analytics.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/body/SimpleBlobShadow.h"
#include "game/units/npc/NpcController.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/shooting/IWeaponController.h"

namespace game {

namespace {

constexpr float TimeToRest = 10;  // longest wait for a ragdoll to settle, in frame times, added up at each check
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
    if (Unit == nullptr || !Unit->IsExist()) return;
    Unit->NpcController()->SetEnableAI(false);
    if (UnitAttributesUtility::HasAttribute(Unit.Get(), UnitAttributesUtility::Invisible)) {
        DisableWeapon();
        DisableUnit();
        FireDeathCompleteEvent();
    } else {
        FlickRoutine().Start(Flicker());
    }
}

Routine NPCDeathHandler::Flicker() {
    auto ragdoll = [this] { return Unit->HasAnimator() ? Unit->Animator()->Ragdoll() : nullptr; };
    bool isRagdolled = ragdoll() != nullptr && ragdoll()->IsRagdolled();
    if (isRagdolled) {
        co_await Seconds{LookAgain};
        for (float time = 0; time < TimeToRest && ragdoll() != nullptr && !ragdoll()->IsStabilized();) {
            co_await Seconds{LookAgain};
            time += Clock::Delta();
        }
    }
    while (UnitAttributesUtility::HasAttribute(Unit.Get(), StaysLying)) {
        co_await Seconds{LookAgain};
    }
    if (Unit->HasAnimator() && Unit->Animator()->IsExist()) {
        DisableWeapon();
        float delay = isRagdolled ? 0.5f : 2.0f;
        if (UnitAttributesUtility::HasAttribute(Unit.Get(), UnitAttributesUtility::DisableDeathFlickering)) {
            co_await Seconds{delay + FlickerSeconds};
        } else {
            std::vector<Ref<Renderer>> renderers;
            for (Renderer* renderer : Unit->Animator()->ActiveRenderers()) renderers.emplace_back(renderer);
            Renderer* shadow = Unit->Shadow() == nullptr ? nullptr : Unit->Shadow()->Shadow();
            if (shadow != nullptr && shadow->IsEnabled()) renderers.emplace_back(shadow);  // from afar it is hidden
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
    if (Unit == nullptr || !Unit->IsExist()) return;
    if (Transform* body = Unit->Body()->Transform()) body->Object().SetActive(false);
}

}  // namespace game
