#include "game/ui/controls/SkillInputView.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Assets.h"
#include "engine/tween/Tween.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/widgets/AnimatedImage.h"
#include "game/ui/widgets/UpdatableText.h"

namespace game {

DESCRIBE(ReloadBase, _wrapper, _icon, activeColor, disabledColor, panel, isActiveAnimation)
DESCRIBE_DERIVED(DefaultPanel, ReloadBase)
DESCRIBE_DERIVED(CooldownPanel, ReloadBase, cooldownImage, cooldownText)
DESCRIBE_DERIVED(PassiveCooldownPanel, ReloadBase, cooldownImage, cooldownText)
DESCRIBE_DERIVED(ChargePanel, ReloadBase, _chargeCooldown, _chargesBarMain, _chargesBarBg, _chargeCount)
DESCRIBE_DERIVED(UltimatePanel, ReloadBase, _activeAnimation, _backgroundImage, _flameImage, _activeImage,
                 _activateAnimationClip, _activeAnimationClip, _fillProgress, _fillColorStart, _fillColorEnd,
                 _activeUltimateSprite, _nonActiveUltimateSprite)
DESCRIBE(SkillInputView, _defaultRoot, _cooldownRoot, _chargeRoot, _ultimatePanel, _passiveCooldownPanel)
static const ViewRegistration<SkillInputView> s_view{"SkillInputView"};

namespace {

int RoundUp(float value) { return static_cast<int>(std::ceil(value)); }
float Share(float value) { return std::clamp(value, 0.0f, 1.0f); }

}  // namespace

// ---- panels

void ReloadBase::SetWrapperActive(bool isActive) { _wrapper->Object().SetActive(isActive); }
void ReloadBase::SetSprite(const Sprite& sprite) { _icon->SetSprite(sprite); }
void ReloadBase::SetSpriteActive(bool isActive) {
    if (panel) panel->Object().SetActive(isActive);
    _icon->SetColor(isActive ? activeColor : disabledColor);
    if (isActive && isActiveAnimation) isActiveAnimation->Play();
}

void CooldownPanel::SetIsActive(bool isActive) {
    ReloadBase::SetIsActive(isActive);
    cooldownImage->Object().SetActive(isActive);
}
void CooldownPanel::SetCooldown(float progress, float duration) {
    cooldownImage->SetAmount(1 - progress);
    UpdatableText{cooldownText}.Update(RoundUp(duration * (1 - Share(progress))));
}

void PassiveCooldownPanel::SetIsActive(bool isActive) {
    ReloadBase::SetIsActive(isActive);
    cooldownImage->SetEnabled(isActive);
}
void PassiveCooldownPanel::SetStartData(float currentCharges, float) {
    UpdatableText{cooldownText}.Update(RoundUp(currentCharges));
}
void PassiveCooldownPanel::SetCooldown(float progress, float) { cooldownImage->SetAmount(progress); }

void ChargePanel::SetIsActive(bool isActive) {
    ReloadBase::SetIsActive(isActive);
    _chargeCooldown->Object().SetActive(isActive);
}
void ChargePanel::SetStartData(float currentCharges, float maxCharges) {
    ChangeChargeCount(maxCharges - currentCharges);
    _chargesBarMain->SegmentCount = _chargesBarBg->SegmentCount = std::floor(maxCharges);
    UpdateChargeCount(static_cast<int>(maxCharges), static_cast<int>(currentCharges));
    _chargeCooldown->SetAmount(maxCharges > 0 ? currentCharges / maxCharges : 0);
}
void ChargePanel::SetCharges(float progress, float maxCharges) {
    _chargeCooldown->SetAmount(progress);
    const float available = Share(progress) * maxCharges;
    ChangeChargeCount(_chargesBarMain->SegmentCount - available);
    _chargesBarMain->SegmentCount = _chargesBarBg->SegmentCount = maxCharges;
    UpdateChargeCount(static_cast<int>(maxCharges), static_cast<int>(available));
}
void ChargePanel::ChangeChargeCount(float removed) {
    _chargesBarMain->RemovedSegments = removed;
    const int whole = static_cast<int>(std::floor(removed));
    if (whole == _currentCharge) return;
    _currentCharge = whole;
    Tween::KillAllOf(_chargeCount->GetTransform(), true);
    Tween::PunchScale(_chargeCount->GetTransform(), Vector3{1}, 0.25f);
}
void ChargePanel::UpdateChargeCount(int maxCharges, int charges) {
    if (maxCharges == 1) return _chargeCount->SetText(std::string());
    UpdatableText{_chargeCount}.Update(charges);
}

void UltimatePanel::SetVisible(bool isVisible) {
    Object().SetActive(isVisible);
    SetAnimationActive(isVisible && _fillProgress->Amount >= 1);
}
void UltimatePanel::SetAnimationActive(bool isActive) {
    if (isActive) {
        if (_routine == nullptr) _routine = CoroutineRunnerRoot::Instance().GetContainer();
        _routine->Start(PlayActive());
    } else {
        if (_routine != nullptr) _routine->Stop();
        _activeAnimation->Stop();
    }
    _backgroundImage->SetSprite(isActive ? _activeUltimateSprite : _nonActiveUltimateSprite);
    _flameImage->Object().SetActive(isActive);
    _activeImage->Object().SetActive(isActive);
}
Routine UltimatePanel::PlayActive() {
    const Ref<UltimatePanel> self = this;
    _activeAnimation->Play(_activateAnimationClip);
    co_await Seconds{_activeAnimation->Length()};
    if (self) _activeAnimation->Play(_activeAnimationClip);
}
void UltimatePanel::SetFillProgress(float progress) {
    auto blend = [share = Share(progress)](float from, float to) { return glm::mix(from, to, share); };
    _fillProgress->SetColor({blend(_fillColorStart.R, _fillColorEnd.R), blend(_fillColorStart.G, _fillColorEnd.G),
                             blend(_fillColorStart.B, _fillColorEnd.B), blend(_fillColorStart.A, _fillColorEnd.A)});
    _fillProgress->SetAmount(progress);
}
void UltimatePanel::OnDisabled() { _activeAnimation->Stop(); }

// ---- button

void SkillInputView::Bindings(Binder& bind, SkillInputViewModel& model) {
    bind(model.CooldownType, {this, &SkillInputView::SetCooldownType});
    bind(model.Icon, {this, [this](const Sprite& sprite) {
                          if (!sprite.IsMissing() && _reloadBase != nullptr) _reloadBase->SetSprite(sprite);
                      }});
    bind(model.IsActive, {this, &SkillInputView::SetIsActive});
    bind(model.IsActiveCooldown, {this, [this](bool isActive) {
                                      if (_reloadBase != nullptr) _reloadBase->SetIsActive(isActive);
                                  }});
    bind(model.IsVisible, {this, [this](bool isVisible) { Object().SetActive(isVisible); }});
    bind(model.SetCooldown, {this, [this](float progress, float duration) {
                                 if (_reloadBase != nullptr) _reloadBase->SetCooldown(progress, duration);
                             }});
    bind(model.SetCharges, {this, [this](float progress, float maxCharges) {
                                if (_reloadBase != nullptr) _reloadBase->SetCharges(progress, maxCharges);
                            }});
    bind(model.SetFillProgress, {this, &SkillInputView::SetFillProgress});
    bind(model.SetStartData, {this, [this](float currentCharges, float maxCharges) {
                                  if (_reloadBase != nullptr) _reloadBase->SetStartData(currentCharges, maxCharges);
                              }});
}

void SkillInputView::SetCooldownType(SkillCooldownType type) {
    if (_reloadBase != nullptr) _reloadBase->SetWrapperActive(false);
    switch (type) {
        case SkillCooldownType::None:
            _reloadBase = _defaultRoot.Get();
            break;
        case SkillCooldownType::Cooldown:
            _reloadBase = _cooldownRoot.Get();
            break;
        case SkillCooldownType::Charges:
            _reloadBase = _chargeRoot.Get();
            break;
        case SkillCooldownType::Ultimate:
            _reloadBase = _ultimatePanel.Get();
            break;
        case SkillCooldownType::PassiveCooldown:
            _reloadBase = _passiveCooldownPanel.Get();
            break;
    }
    if (_reloadBase != nullptr) _reloadBase->SetWrapperActive(true);
}
void SkillInputView::SetIsActive(bool isActive) {
    if (_reloadBase == nullptr) return;
    _reloadBase->SetSpriteActive(isActive);
    _reloadBase->SetAnimationActive(isActive);
}
void SkillInputView::SetFillProgress(float progress) {
    if (_reloadBase != nullptr) _reloadBase->SetFillProgress(progress);
}
void SkillInputView::SetIsEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    if (_reloadBase != nullptr) _reloadBase->SetSpriteActive(isEnabled);
    if (auto* image = Object().Get<AnimatedImage>()) image->SetIsEnabled(isEnabled);
}

}  // namespace game
