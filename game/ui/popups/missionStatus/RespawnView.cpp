#include "engine/ui/Button.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

/// Asks a player who died in a mission how to go on. Where nobody can stand up again it says so, and offers no ad.
class RespawnView : public PopupViewBase<RespawnViewModel> {
protected:
    void Bindings(Binder& bind, RespawnViewModel& model) override {
        bind(model.OptionButtonType, {this, [this](RespawnButtonOption option) {
                                          const bool canRevive = option == RespawnButtonOption::Revive;
                                          reviveObjects->Object().SetActive(canRevive);
                                          restartObjects->Object().SetActive(!canRevive);
                                      }});
        bind.Keep(retryButton->OnClick().Subscribe({this, [this] { ViewModel()->Retry.Execute(); }}));
    }
    void OnBind() override { watchAdProcessingButton->Bind(ViewModel()->WatchAdButton); }
    void OnUnbind() override { watchAdProcessingButton->Unbind(); }

private:
    Transform* reviveObjects = nullptr;
    Transform* restartObjects = nullptr;
    Button* retryButton = nullptr;
    ProcessingButtonView* watchAdProcessingButton = nullptr;
    DESCRIBED(RespawnView)
};
DESCRIBE(RespawnView, reviveObjects, restartObjects, retryButton, watchAdProcessingButton)
const ViewRegistration<RespawnView> s_view{"RespawnView"};

}  // namespace
}  // namespace game
