#pragma once
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/SegmentedBar.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/controls/InputPopupViewModel.h"

namespace engine {
class ClipPlayer;
}

namespace game {

class AnimatedImage;
class ICoroutineContainer;

/// One way to show how ready a skill is. "icon" is the skill's picture, "wrapper" the visible part.
class ReloadBase : public Component {
public:
    virtual bool IsActive() const { return _isActive; }
    virtual void SetIsActive(bool isActive) { _isActive = isActive; }
    virtual void SetStartData(float /*currentCharges*/, float /*maxCharges*/) {}
    virtual void SetCooldown(float /*progress*/, float /*duration*/) {}
    virtual void SetCharges(float /*progress*/, float /*maxCharges*/) {}
    virtual void SetAnimationActive(bool /*isActive*/) {}
    virtual void SetFillProgress(float /*progress*/) {}
    void SetWrapperActive(bool isActive);
    void SetSprite(const Sprite& sprite);
    void SetSpriteActive(bool isActive);  // the icon's look

protected:
    Transform* _wrapper = nullptr;
    Image* _icon = nullptr;
    Color activeColor, disabledColor{1, 1, 1, 0.45f};
    Ref<Transform> panel;               // shown only while the icon looks active
    Ref<ClipPlayer> isActiveAnimation;  // plays when the icon becomes active

private:
    bool _isActive = false;

    DESCRIBED(ReloadBase)
};

class DefaultPanel : public ReloadBase {
    DESCRIBED(DefaultPanel)
};
class CooldownPanel : public ReloadBase {
public:
    void SetIsActive(bool isActive) override;
    void SetCooldown(float progress, float duration) override;

private:
    Image* cooldownImage = nullptr;
    Text* cooldownText = nullptr;
    DESCRIBED(CooldownPanel)
};
class PassiveCooldownPanel : public ReloadBase {
public:
    void SetIsActive(bool isActive) override;
    void SetStartData(float currentCharges, float maxCharges) override;
    void SetCooldown(float progress, float duration) override;

private:
    Image* cooldownImage = nullptr;
    Text* cooldownText = nullptr;
    DESCRIBED(PassiveCooldownPanel)
};
class ChargePanel : public ReloadBase {
public:
    void SetIsActive(bool isActive) override;
    void SetStartData(float currentCharges, float maxCharges) override;
    void SetCharges(float progress, float maxCharges) override;

private:
    void ChangeChargeCount(float removed);
    void UpdateChargeCount(int maxCharges, int charges);

    Image* _chargeCooldown = nullptr;
    SegmentedBar* _chargesBarMain = nullptr;
    SegmentedBar* _chargesBarBg = nullptr;
    Text* _chargeCount = nullptr;
    int _currentCharge = -1;
    DESCRIBED(ChargePanel)
};
/// Shows a skill's power: it fills up, then burns until used.
class UltimatePanel : public ReloadBase {
public:
    void SetVisible(bool isVisible);
    void SetAnimationActive(bool isActive) override;
    void SetFillProgress(float progress) override;

protected:
    void OnDisabled() override;

private:
    Routine PlayActive();

    ClipPlayer* _activeAnimation = nullptr;
    Image* _backgroundImage = nullptr;
    Image* _flameImage = nullptr;
    Image* _activeImage = nullptr;
    std::string _activateAnimationClip, _activeAnimationClip;
    Image* _fillProgress = nullptr;
    Color _fillColorStart, _fillColorEnd;
    Sprite _activeUltimateSprite, _nonActiveUltimateSprite;
    ICoroutineContainer* _routine = nullptr;
    DESCRIBED(UltimatePanel)
};

/// A button with a skill's picture and one of the panels above.
class SkillInputView : public ComponentViewBase<SkillInputViewModel> {
public:
    bool IsEnabled() const { return _isEnabled; }
    void SetIsEnabled(bool isEnabled);
    void SetIsActive(bool isActive);
    void SetFillProgress(float progress);

protected:
    void Bindings(Binder& bind, SkillInputViewModel& model) override;
    void OnBind() override { SetIsEnabled(true); }

private:
    void SetCooldownType(SkillCooldownType type);

    Ref<DefaultPanel> _defaultRoot;  // a button may lack some of them
    Ref<CooldownPanel> _cooldownRoot;
    Ref<ChargePanel> _chargeRoot;
    Ref<UltimatePanel> _ultimatePanel;
    Ref<PassiveCooldownPanel> _passiveCooldownPanel;
    bool _isEnabled = false;
    ReloadBase* _reloadBase = nullptr;  // the one shown
    DESCRIBED(SkillInputView)
};

}  // namespace game
