#include "engine/loop/Waits.h"
#include "engine/text/Localisation.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/screens/roosterFight/RoosterFightScreenViewModel.h"

namespace game {
namespace {

/// Two bars, one on top of the other: the lower one follows late, showing what was lost.
class RoosterFightHealthView : public Component {
public:
    void Setup() {
        greenSlider->SetAmount(1);
        redSlider->SetAmount(1);
    }
    void SetValue(int health) {
        constexpr float Full = 150;
        const float share = static_cast<float>(health) / Full;
        Tween::Sequence().Append(Tween::Fill(*greenSlider, share, 0.5f)).Append(Tween::Fill(*redSlider, share, 0.25f));
    }

private:
    Image* greenSlider = nullptr;
    Image* redSlider = nullptr;
    DESCRIBED(RoosterFightHealthView)
};
DESCRIBE(RoosterFightHealthView, greenSlider, redSlider)

class RoosterFightScreenView : public ScreenViewBase<RoosterFightScreenViewModel> {
protected:
    void Bindings(Binder& bind, RoosterFightScreenViewModel& model) override {
        bind(model.HideExitButton, {this, [this] {
                                        exitButton->Object().SetActive(false);
                                        howTo->Object().SetActive(false);
                                    }});
        bind(model.AttackCooldown, {attackCooldown, [this](float share) { attackCooldown->SetAmount(share); }});
        bind(model.DodgeCooldown, {dodgeCooldown, [this](float share) { dodgeCooldown->SetAmount(share); }});
        bind(model.Setup, {this, [this] {
                               playerSlider->Setup();
                               enemySlider->Setup();
                           }});
        bind(model.PlayerHealth, {playerSlider, [this](int health) { playerSlider->SetValue(health); }});
        bind(model.EnemyHealth, {enemySlider, [this](int health) { enemySlider->SetValue(health); }});
        bind(model.PlayerName, {playerLocale, &LocalizedLabel::SetTerm});
        bind(model.EnemyName, {enemyLocale, &LocalizedLabel::SetTerm});
        bind(model.PlayerAvatar, {playerAvatar, &Image::SetSprite});
        bind(model.EnemyAvatar, {enemyAvatar, &Image::SetSprite});
        bind(model.PlayerDebuff, {playerDebuff, [this](bool isOn) { playerDebuff->Object().SetActive(isOn); }});
        bind(model.EnemyDebuff, {enemyDebuff, [this](bool isOn) { enemyDebuff->Object().SetActive(isOn); }});
    }
    void OnEnabled() override {
        exitButton->Object().SetActive(false);
        howTo->Object().SetActive(true);
        timerCanvasGroup->Alpha = 0;
        _countdown.Stop();
        _countdown = Countdown();
        _countdown.Start(*this);
    }
    void OnDisabled() override { _countdown.Stop(); }

private:
    Routine Countdown() {
        co_await Seconds{1};
        if (ViewModel() == nullptr) co_return;  // shown alone, to see how it looks
        ViewModel()->PlayCountdown.Execute();
        for (const char* number : {"3", "2", "1"}) {
            ShowText(number);
            co_await Seconds{1};
        }
        ViewModel()->StartFight.Execute();
        exitButton->Object().SetActive(true);
        ShowText(Localisation::Translate("Countdown/Fight"));
    }
    void ShowText(const std::string& text) {
        _text.Kill();
        timerText->SetText(text);
        timerText->GetTransform().SetLocalScale(Vector3{1});
        timerCanvasGroup->Alpha = 1;
        _text = Tween::Sequence()
                    .Append(Tween::Scale(timerText->GetTransform(), 0.75f, 1))
                    .Join(Tween::Alpha(*timerCanvasGroup, 0, 1))
                    .SetEase(Ease::InQuint);
    }

    Transform* exitButton = nullptr;
    Transform* howTo = nullptr;
    LocalizedLabel* playerLocale = nullptr;
    LocalizedLabel* enemyLocale = nullptr;
    Image* playerAvatar = nullptr;
    Image* enemyAvatar = nullptr;
    Image* playerDebuff = nullptr;
    Image* enemyDebuff = nullptr;
    Image* attackCooldown = nullptr;
    Image* dodgeCooldown = nullptr;
    RoosterFightHealthView* playerSlider = nullptr;
    RoosterFightHealthView* enemySlider = nullptr;
    Text* timerText = nullptr;
    CanvasGroup* timerCanvasGroup = nullptr;
    Routine _countdown;
    Tween _text;
    DESCRIBED(RoosterFightScreenView)
};
DESCRIBE(RoosterFightScreenView, exitButton, howTo, playerLocale, enemyLocale, playerAvatar, enemyAvatar, playerDebuff,
         enemyDebuff, attackCooldown, dodgeCooldown, playerSlider, enemySlider, timerText, timerCanvasGroup)
const ViewRegistration<RoosterFightScreenView> s_view{"RoosterFightScreenView"};

}  // namespace
}  // namespace game
