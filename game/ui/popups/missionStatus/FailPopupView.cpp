#include "engine/ui/LocalizedLabel.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/AbstractTweenPopupView.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

/// Says that the hero died, or why a mission failed. Only the two commands with a duration make it appear.
class FailPopupView : public AbstractTweenPopupView<FailPopupViewModel> {
protected:
    void Bindings(Binder& bind, FailPopupViewModel& model) override {
        bind(model.IsMissionFail, {this, [this](bool isMissionFail) {
                                       missionFail->Object().SetActive(isMissionFail);
                                       regularFail->Object().SetActive(!isMissionFail);
                                   }});
        bind(model.ShowFailReason, {this, [this](bool isShown) { failReason->Object().SetActive(isShown); }});
        bind(model.FailReasonId, {failReason, &LocalizedLabel::SetTerm});
        bind(model.ShowDuringSeconds, {this, &FailPopupView::FadeIn});
        bind(model.HideDuringSeconds, {this, &FailPopupView::FadeOut});
    }
    void Show(CompleteAction) override {}
    void Hide(CompleteAction) override { FadeOut(0); }

private:
    LocalizedLabel* missionFail = nullptr;
    LocalizedLabel* regularFail = nullptr;
    LocalizedLabel* failReason = nullptr;
    DESCRIBED(FailPopupView)
};
DESCRIBE(FailPopupView, missionFail, regularFail, failReason)
const ViewRegistration<FailPopupView> s_view{"FailPopupView"};

}  // namespace
}  // namespace game
