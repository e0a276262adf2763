/*
 * Shows the attack, aim and reload controls that suit the equipped weapon, and passes crosshair
 * events from the model straight to the crosshair. A weapon change swaps the sprites, refreshes
 * the attack button and cuts off a running reload display. Whether the attack button is visible
 * depends on two inputs, the equipped state and ShowFists, which both go through
 * UpdateAttackButton. Reload progress is a coroutine that fills the icons frame by frame.
 */
#include "game/ui/controls/WeaponInputView.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/ui/Canvas.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

DESCRIBE(WeaponInputView, aimButton, punchButton, punchImage, fireSprite, punchSprite, simpleStickBackground,
         arrowStickBackground, aimIcon, aimOnSprite, aimOffSprite, crosshair, reloadIcons, reloadButton)

void WeaponInputView::Bindings(Binder& bind, WeaponInputViewModel& model) {
    bind(model.IsEquippedWeapon, {this, &WeaponInputView::OnWeaponChanged});
    bind(model.IsAim, {this, [this](bool isAim) {
                           // The icon is the opposite of the current state: aimOffSprite while
                           // aiming.
                           aimIcon->SetSprite(isAim ? aimOffSprite : aimOnSprite);
                           // Either background may be unset. One supplied later keeps its state
                           // until IsAim next reports.
                           if (simpleStickBackground) simpleStickBackground->Object().SetActive(!isAim);
                           if (arrowStickBackground) arrowStickBackground->Object().SetActive(isAim);
                       }});
    bind(model.SetAmmo, {crosshair, &CrosshairController::SetAmmo});
    bind(model.UpdateCrosshairScale, {crosshair, &CrosshairController::Shoot});
    bind(model.ModifyCrosshair, {crosshair, &CrosshairController::ModifyCrosshair});
    bind(model.SetCrosshairSettings, {crosshair, &CrosshairController::SetCrosshairSettings});
    bind(model.SetCrosshairHitSettings, {crosshair, &CrosshairController::SetCrosshairHitSettings});
}
void WeaponInputView::OnBind() {
    WeaponInputViewModel& model = *ViewModel();
    _binder(aimButton, model.OnPressAim);
    _binder(model.OnStartReload, {this, &WeaponInputView::OnStartReload});
    _binder(model.SetPunchSkill,
            {punchButton, [this](std::shared_ptr<SkillInputViewModel> skill) { punchButton->Bind(std::move(skill)); }});
}

void WeaponInputView::OnWeaponChanged(bool isEquipped) {
    punchImage->SetSprite(isEquipped ? fireSprite : punchSprite);
    // This reads IsEquippedWeapon from the model, not the argument, so the model's value must
    // already be the new one.
    UpdateAttackButton();
    reloadButton->Object().SetActive(isEquipped);
    aimButton->Object().SetActive(isEquipped);
    crosshair->Root().Object().SetActive(isEquipped);
    // A stopped routine never reaches the hiding at its end, so the loop below does it.
    if (_reloadRoutine != nullptr) _reloadRoutine->Stop();
    for (int i = 0; i < reloadIcons->ChildCount(); ++i) reloadIcons->Child(i)->Object().SetActive(false);
}

void WeaponInputView::ShowFists(bool areShown) {
    _areFistsShown = areShown;
    UpdateAttackButton();
}
void WeaponInputView::UpdateAttackButton() {
    // ShowFists can be called before a model is bound; that counts as unarmed.
    const bool isArmed = ViewModel() != nullptr && ViewModel()->IsEquippedWeapon.Value();
    const bool isShown = _areFistsShown || isArmed;
    punchImage->GetTransform().Parent()->Object().SetActive(isShown);
    punchButton->Object().GetOrAdd<CanvasGroup>()->Alpha = isShown ? 1.0f : 0.0f;  // its skill switches it on and off
}

bool WeaponInputView::IsFilled(int icon) const {
    // With three icons, number 2 takes part in each reload, 0 and 1 only while
    // IsReloadingOnCrosshair is set.
    return icon == reloadIcons->ChildCount() - 1 || ViewModel()->IsReloadingOnCrosshair;
}
void WeaponInputView::OnStartReload(float duration) {
    if (_reloadRoutine == nullptr) _reloadRoutine = CoroutineRunnerRoot::Instance().GetContainer();
    _reloadRoutine->Start(ShowReload(duration));
}
Routine WeaponInputView::ShowReload(float duration) {
    const Ref<WeaponInputView> self = this;
    // Uses the view's members, so it may only be called while self holds.
    auto fill = [this](float progress) {
        for (int i = 0; i < reloadIcons->ChildCount(); ++i) {
            if (IsFilled(i)) reloadIcons->Child(i)->Object().Get<Image>()->SetAmount(progress);
        }
    };
    for (int i = 0; i < reloadIcons->ChildCount(); ++i) {
        if (IsFilled(i)) reloadIcons->Child(i)->Object().SetActive(true);
    }
    // Half a second into a 2 s reload the rings stand at 0.25. A zero duration skips the loop and
    // its division.
    for (float time = 0; self && time < duration; time += Clock::Delta()) {
        fill(time / duration);
        co_await NextFrame{};
    }
    if (!self) co_return;
    fill(1);
    // Hides all icons without asking IsFilled, whose answer may have changed since they were
    // shown.
    for (int i = 0; i < reloadIcons->ChildCount(); ++i) reloadIcons->Child(i)->Object().SetActive(false);
}

}  // namespace game
