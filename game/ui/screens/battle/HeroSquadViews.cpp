#include <algorithm>
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CharacterSelectButtonView.h"
#include "game/ui/controls/SkillInputView.h"
#include "game/ui/health/BlinkScreenEffect.h"
#include "game/ui/health/HealthBar.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/battle/HeroSquadView.h"

namespace game {
namespace {

/// The hero's portrait, health and power. Power fills one block after another.
class BattlePlayerHealthBarView : public ComponentViewBase<BattlePlayerHealthBarViewModel> {
protected:
    void Bindings(Binder& bind, BattlePlayerHealthBarViewModel& model) override {
        bind(model.Icon, {icon, &Image::SetSprite});
        bind(model.Health, {this, [this](float share) {
                                if (blinkEffect != nullptr) blinkEffect->Blink();
                                health->SetHealthImpact(share);
                            }});
        bind(model.Power, {this, &BattlePlayerHealthBarView::ShowPower});
        bind(model.Reset, {health, &HealthBar::Reset});
    }

private:
    void ShowPower(const float& power) {
        const int count = powerblocks->ChildCount();
        for (int i = 0; i < count; ++i) {
            const float share = power * static_cast<float>(count) - static_cast<float>(i);
            powerblocks->Child(i)->Object().Get<Image>()->SetAmount(std::clamp(share, 0.0f, 1.0f));
        }
    }

    Image* icon = nullptr;
    HealthBar* health = nullptr;
    Ref<BlinkScreenEffect> blinkEffect;
    Transform* powerblocks = nullptr;  // images, in the order they fill
    DESCRIBED(BattlePlayerHealthBarView)
};
DESCRIBE(BattlePlayerHealthBarView, icon, health, blinkEffect, powerblocks)
const ViewRegistration<BattlePlayerHealthBarView> s_health{"BattlePlayerHealthBarView"};

/// A member of the squad. Pressing it switches to that hero.
class HeroSquadMemberView : public ComponentViewBase<HeroSquadMemberViewModel> {
protected:
    void Bindings(Binder& bind, HeroSquadMemberViewModel& model) override {
        bind(model.Icon, {characterSelectView, &CharacterSelectButtonView::SetIcon});
        bind(model.Name, {nameLabel, [this](const std::string& term) { nameLabel->SetTerm(term); }});
        bind(model.IsVisible, {this, [this](bool isVisible) { Object().SetActive(isVisible); }});
        const auto configure = [this](const HealthBarConfiguration* configuration) {
            health->SetConfiguration(configuration);
        };
        bind(model.HealthBarConfiguration, {health, configure});
        bind(model.State, {this, &HeroSquadMemberView::ShowState});
        bind(model.Health, {health, [this](float share) { health->SetHealthImpact(share); }});
        bind(model.AttackPower, {ultimateView, [this](float share) { ultimateView->SetFillProgress(share); }});
        bind(model.Ultimate, {this, &HeroSquadMemberView::ShowUltimate});
        bind.Keep(selectButton->OnClick().Subscribe({this, [this] { ViewModel()->TrySelect.Execute(ViewModel()); }}));
    }
    void OnEnabled() override {
        if (ViewModel() == nullptr) return;
        nameLabel->SetTerm(ViewModel()->Name.Value());
        ShowUltimate(_ultimateState);
    }

private:
    void ShowState(const HeroSquadMemberLook& state) {
        const bool isSelected = state == HeroSquadMemberLook::Selected;
        const bool isDead = state == HeroSquadMemberLook::Dead;
        characterSelectView->SetIsSelected(isSelected);
        characterSelectView->SetIsObtained(!isDead);
        selectedIndicators->Object().SetActive(isSelected);
        notSelectedIndicators->Object().SetActive(!isSelected);
        backgroundIcon->SetSprite(isSelected ? selectedBack : isDead ? deadBack : activeBack);
    }
    void ShowUltimate(const HeroSquadMemberUltimate& ultimate) {
        _ultimateState = ultimate;
        ultimateView->SetVisible(ultimate != HeroSquadMemberUltimate::NotObtained);
        if (ultimate == HeroSquadMemberUltimate::NotObtained) return;
        ultimateView->SetIsActive(ultimate == HeroSquadMemberUltimate::ReadyToUse);
    }

    Image* backgroundIcon = nullptr;
    LocalizedLabel* nameLabel = nullptr;
    Sprite selectedBack, activeBack, deadBack;
    CharacterSelectButtonView* characterSelectView = nullptr;
    UltimatePanel* ultimateView = nullptr;
    HealthBar* health = nullptr;
    Button* selectButton = nullptr;
    Transform* selectedIndicators = nullptr;
    Transform* notSelectedIndicators = nullptr;
    HeroSquadMemberUltimate _ultimateState = HeroSquadMemberUltimate::NotObtained;
    DESCRIBED(HeroSquadMemberView)
};
DESCRIBE(HeroSquadMemberView, backgroundIcon, nameLabel, selectedBack, activeBack, deadBack, characterSelectView,
         ultimateView, health, selectButton, selectedIndicators, notSelectedIndicators)
const ViewRegistration<HeroSquadMemberView> s_member{"HeroSquadMemberView"};

const ViewRegistration<HeroSquadView> s_squad{"HeroSquadView"};

}  // namespace

DESCRIBE(HeroSquadView, memberListParent)
void HeroSquadView::Bindings(Binder& bind, HeroSquadViewModel& model) { bind(model.Members, memberListParent, true); }

}  // namespace game
