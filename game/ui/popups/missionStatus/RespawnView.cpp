#include <algorithm>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/common/CommonViews.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

/// The parts of the card shown for one of the options.
struct RespawnOptionContainer {
    RespawnButtonOption Option = RespawnButtonOption::Restart;
    std::vector<std::string> ActiveElements;  // names on the card

    DESCRIBED(RespawnOptionContainer)
};
DESCRIBE(RespawnOptionContainer, Option, ActiveElements)

/// Asks a player who died in a mission how to go on. If nobody can be revived it says so, and offers no ad.
class RespawnView : public PopupViewBase<RespawnViewModel> {
protected:
    void Bindings(Binder& bind, RespawnViewModel& model) override {
        bind(model.OptionButtonType, {this, &RespawnView::ShowOption});
        bind(respawnButton, model.Respawn);
        for (Button* button : card->Object().GetAllInChildren<Button>(true)) {
            if (IsRetry(*button)) bind(button, model.Retry);
        }
    }
    void OnBind() override { watchAdProcessingButton->Bind(ViewModel()->WatchAdButton); }
    void OnUnbind() override { watchAdProcessingButton->Unbind(); }

private:
    bool IsRetry(const Button& button) const {
        return &button != respawnButton && !button.GetTransform().IsBelow(watchAdProcessingButton->GetTransform());
    }
    /// If several match the option, the last one counts.
    void ShowOption(RespawnButtonOption option) {
        const RespawnOptionContainer* shown = nullptr;
        for (const RespawnOptionContainer& container : Options) {
            SetActive(container, false);
            if (container.Option == option) shown = &container;
        }
        if (shown != nullptr) SetActive(*shown, true);
    }
    void SetActive(const RespawnOptionContainer& container, bool isActive) const {
        for (const std::string& element : container.ActiveElements) card->Find(element)->Object().SetActive(isActive);
    }

    std::vector<RespawnOptionContainer> Options;
    Transform* card = nullptr;
    Button* respawnButton = nullptr;
    ProcessingButtonView* watchAdProcessingButton = nullptr;
    DESCRIBED(RespawnView)
};
DESCRIBE(RespawnView, Options, card, respawnButton, watchAdProcessingButton)
const ViewRegistration<RespawnView> s_view{"RespawnView"};

}  // namespace
}  // namespace game
