#pragma once
#include "engine/ui/Button.h"
#include "game/ui/controls/SkillInputView.h"
#include "game/ui/crosshair/Crosshair.h"

namespace game {

/// The buttons for fists and guns, and the crosshair.
class WeaponInputView : public ComponentViewBase<WeaponInputViewModel> {
public:
    SkillInputView& PunchButton() const { return *punchButton; }
    void ShowFists(bool areShown);  // false: he can only attack with a gun
    /// The stick belongs to the surrounding window; it looks different while the hero aims.
    void SetStickBackgrounds(Transform* simple, Transform* arrows) {
        simpleStickBackground = simple;
        arrowStickBackground = arrows;
    }

protected:
    void Bindings(Binder& bind, WeaponInputViewModel& model) override;
    void OnBind() override;

private:
    void OnWeaponChanged(bool isEquipped);
    void UpdateAttackButton();
    void OnStartReload(float duration);
    Routine ShowReload(float duration);
    bool IsFilled(int icon) const;

    Button* aimButton = nullptr;
    SkillInputView* punchButton = nullptr;
    Image* punchImage = nullptr;
    Sprite fireSprite, punchSprite;
    Ref<Transform> simpleStickBackground, arrowStickBackground;
    Image* aimIcon = nullptr;
    Sprite aimOnSprite, aimOffSprite;
    CrosshairController* crosshair = nullptr;
    Transform* reloadIcons = nullptr;  // rings that fill up; the last is the button's own
    Transform* reloadButton = nullptr;
    bool _areFistsShown = true;
    ICoroutineContainer* _reloadRoutine = nullptr;
    DESCRIBED(WeaponInputView)
};

}  // namespace game
