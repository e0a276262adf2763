#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/FillImageComponent.h"
#include "game/ui/popups/miniLeaderboard/MiniLeaderboardPopupViewModel.h"

namespace game {
namespace {

struct ColorConfig {
    Color labelColor;
    Color progressColor;

    DESCRIBED(ColorConfig)
};
DESCRIBE(ColorConfig, labelColor, progressColor)

/// A line of the leaderboard, with a bar for its share of the leader's score.
class MiniLeaderboardMemberView : public ComponentViewBase<MiniLeaderboardMemberViewModel> {
protected:
    void Bindings(Binder& bind, MiniLeaderboardMemberViewModel& model) override {
        bind(model.SetScore, {this, &MiniLeaderboardMemberView::SetScore});
        bind(model.IsPlayer, {this, [this](bool isPlayer) {
                                  const ColorConfig& colors = isPlayer ? playerColor : enemyColor;
                                  nameLabel->SetColor(colors.labelColor);
                                  fillComponent->SetBarGradient(colors.progressColor, colors.progressColor);
                              }});
        bind(model.Name, {nameLabel, [this](const std::string& name) { nameLabel->SetText(name); }});
    }
    void OnEnabled() override { Glide(0); }

private:
    void SetScore(int score, int maxScore) {
        scoreLabel->SetText(std::to_string(score));
        Glide(maxScore == 0 ? 0 : static_cast<float>(score) / static_cast<float>(maxScore));
    }
    void Glide(float share) {
        _glide.Kill();
        _glide = Tween::Value(fillComponent->Progress(), share, changeProgressDuration,
                              {fillComponent, &FillImageComponent::SetProgress})
                     .SetEase(Ease::Linear);
    }

    float changeProgressDuration = 0.5f;  // s
    Text* nameLabel = nullptr;
    Text* scoreLabel = nullptr;
    FillImageComponent* fillComponent = nullptr;
    ColorConfig playerColor, enemyColor;
    Tween _glide;
    DESCRIBED(MiniLeaderboardMemberView)
};
DESCRIBE(MiniLeaderboardMemberView, changeProgressDuration, nameLabel, scoreLabel, fillComponent, playerColor,
         enemyColor)
const ViewRegistration<MiniLeaderboardMemberView> s_member{"MiniLeaderboardMemberView"};

class MiniLeaderboardPopupView : public PopupViewBase<MiniLeaderboardPopupViewModel> {
protected:
    void Bindings(Binder& bind, MiniLeaderboardPopupViewModel& model) override { bind(model.Members, membersRoot); }

private:
    Transform* membersRoot = nullptr;
    DESCRIBED(MiniLeaderboardPopupView)
};
DESCRIBE(MiniLeaderboardPopupView, membersRoot)
const ViewRegistration<MiniLeaderboardPopupView> s_view{"MiniLeaderboardPopupView"};

}  // namespace
}  // namespace game
