/*
 * Draws one hero's button and reports presses on it. A bound model drives the setters through
 * Bindings, while a surrounding view can call the same setters with no model at all. Selection and
 * upgrades share one indicator, so both setters store their flag and let RefreshUpgrades decide. A
 * press passes the stored character id to the model's Select command.
 */
#include "game/ui/common/CharacterSelectButtonView.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewRegistration.h"

namespace game {

DESCRIBE(CharacterSelectButtonView, selectButton, levelLabel, icon, selectedImages, dnaProgressView, levelRoot,
         upgradeIndicator, availableForDiscoveryForPercentsIndicator, availableForDiscoveryInProgressionIndicator)
static const ViewRegistration<CharacterSelectButtonView> s_view{"CharacterSelectButtonView"};

namespace {
// Parts held as Ref may be absent and are skipped. Those held as plain pointers are used
// unchecked, so they must be set.
void Show(const Ref<Transform>& part, bool isShown) {
    if (part != nullptr) part->Object().SetActive(isShown);
}
}  // namespace

void CharacterSelectButtonView::Bindings(Binder& bind, CharacterSelectButtonViewModel& model) {
    bind(model.CharacterId, {this, &CharacterSelectButtonView::SetCharacterId});
    bind(model.Level, {this, &CharacterSelectButtonView::SetLevel});
    bind(model.Icon, {this, &CharacterSelectButtonView::SetIcon});
    bind(model.IsSelected, {this, &CharacterSelectButtonView::SetIsSelected});
    bind(model.IsObtained, {this, &CharacterSelectButtonView::SetIsObtained});
    bind(model.HasUpgrades, {this, &CharacterSelectButtonView::SetHasUpgrades});
    bind(model.ButtonType, {this, &CharacterSelectButtonView::SetType});
}
void CharacterSelectButtonView::OnBind() {
    if (dnaProgressView != nullptr) dnaProgressView->Bind(ViewModel()->ShardsProgress);
    ViewModel()->ViewObject.SetValue(&Object());
}
void CharacterSelectButtonView::OnUnbind() {
    if (dnaProgressView != nullptr) dnaProgressView->Unbind();
}
void CharacterSelectButtonView::OnStart() {
    // The handler looks up the model and the id at the time of the press, so it follows later
    // changes of either and does nothing while no model is bound.
    selectButton->OnClick().Add({this, [this] {
                                     if (ViewModel() != nullptr) ViewModel()->Select.Execute(_characterId);
                                 }});
}

void CharacterSelectButtonView::SetIcon(const Sprite& sprite) { icon->SetSprite(sprite); }
// A level of 0 or less is shown as 1.
void CharacterSelectButtonView::SetLevel(const int& level) { levelLabel->SetNumber("", std::max(level, 1)); }
void CharacterSelectButtonView::SetIsSelected(const bool& isSelected) {
    selectedImages->Object().SetActive(isSelected);
    _isSelected = isSelected;
    RefreshUpgrades();
}
void CharacterSelectButtonView::SetHasUpgrades(const bool& hasUpgrades) {
    _hasUpgrades = hasUpgrades;
    RefreshUpgrades();
}
// Selecting hides the indicator, and deselecting brings it back without a new HasUpgrades value,
// because the flag is kept.
void CharacterSelectButtonView::RefreshUpgrades() { Show(upgradeIndicator, !_isSelected && _hasUpgrades); }

void CharacterSelectButtonView::SetIsObtained(const bool& isObtained) {
    Show(levelRoot, false);
    if (dnaProgressView != nullptr) dnaProgressView->Object().SetActive(!isObtained);
    icon->Greyness = isObtained ? 0 : 1;
}

// A value without a name in DESCRIBE_ENUM throws before anything changes. Obtain matches neither
// comparison below, so it hides both indicators.
void CharacterSelectButtonView::SetType(const CharacterSelectButtonType& type) {
    if (NameOf(type).empty()) {
        throw ArgumentOutOfRangeError("value");
    }
    availableForDiscoveryForPercentsIndicator->Object().SetActive(
        type == CharacterSelectButtonType::AvailableForDiscoveryForPercents);
    availableForDiscoveryInProgressionIndicator->Object().SetActive(
        type == CharacterSelectButtonType::AvailableForDiscoveryInProgression);
    // Clears the grey and hides the shards progress, which overrides an earlier
    // SetIsObtained(false).
    SetIsObtained(true);
}

}  // namespace game
