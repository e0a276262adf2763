#include "engine/ui/LocalizedLabel.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/AbstractTweenPopupView.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

/// Says that the hero died, or why a mission failed. Only the two commands with a duration make it appear. The picture
/// stays dark until the black screen that hides his return: his corpse isn't shown again.
class FailPopupView : public AbstractTweenPopupView<FailPopupViewModel> {
protected:
    void Bindings(Binder& bind, FailPopupViewModel& model) override {
        bind(model.IsMissionFail, {this, [this](bool isMissionFail) {
                                       missionFail->Object().SetActive(isMissionFail);
                                       regularFail->Object().SetActive(!isMissionFail);
                                   }});
        bind(model.MissionFailId, {missionFail, &LocalizedLabel::SetTerm});
        bind(model.ShowFailReason, {this, [this](bool isShown) { failReason->Object().SetActive(isShown); }});
        bind(model.FailReasonId, {failReason, &LocalizedLabel::SetTerm});
        bind(model.ShowDuringSeconds, {this, [this](float seconds) {
                                           GlobalAudioPlayer::PlaySFX("MissionFailed");
                                           FadeIn(seconds);
                                       }});
        bind(model.HideDuringSeconds,
             {this, [this](float seconds) { FadeOutBy(Ease::InQuint, seconds * LeavesLate); }});
    }
    void Show(CompleteAction) override {}
    void Hide(CompleteAction) override { FadeOut(0); }

private:
    static constexpr float LeavesLate = 1.4f;  // as a share of the time given

    LocalizedLabel* missionFail = nullptr;
    LocalizedLabel* regularFail = nullptr;
    LocalizedLabel* failReason = nullptr;
    DESCRIBED(FailPopupView)
};
DESCRIBE(FailPopupView, missionFail, regularFail, failReason)
const ViewRegistration<FailPopupView> s_view{"FailPopupView"};

}  // namespace
}  // namespace game
