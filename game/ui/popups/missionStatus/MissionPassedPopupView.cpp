#include "engine/ui/LocalizedLabel.h"
#include "engine/ui/Text.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/popups/AbstractTweenPopupView.h"
#include "game/ui/popups/missionStatus/MissionStatusViewModels.h"

namespace game {
namespace {

class RewardForMissionView : public ComponentViewBase<RewardForMissionViewModel> {
protected:
    void Bindings(Binder& bind, RewardForMissionViewModel& model) override {
        bind(model.ResourceNameId, {resourceLabel, &LocalizedLabel::SetTerm});
        bind(model.ResourceAmount, amountLabel);
    }

private:
    LocalizedLabel* resourceLabel = nullptr;
    Text* amountLabel = nullptr;
    DESCRIBED(RewardForMissionView)
};
DESCRIBE(RewardForMissionView, resourceLabel, amountLabel)
const ViewRegistration<RewardForMissionView> s_reward{"RewardForMissionView"};

/// Shows what was completed and the rewards. Only the two commands with a duration make it appear.
class MissionPassedPopupView : public AbstractTweenPopupView<MissionPassedPopupViewModel> {
protected:
    void Bindings(Binder& bind, MissionPassedPopupViewModel& model) override {
        bind(model.GameplayActivityType, {this, &MissionPassedPopupView::ChooseHeader});
        bind(model.MissionNameId, {this, [this](const std::string& nameId) {
                                       missionNameLabel->Object().SetActive(!nameId.empty());
                                       missionNameLabel->SetTerm(nameId);
                                   }});
        bind(model.Rewards, resourcesContainer);
        bind(model.ShowDuringSeconds, {this, [this](float seconds) {
                                           GlobalAudioPlayer::PlaySFX("MissionPassed");
                                           FadeIn(seconds);
                                       }});
        bind(model.HideDuringSeconds, {this, &MissionPassedPopupView::FadeOut});
    }
    void Show(CompleteAction) override {}
    void Hide(CompleteAction) override { FadeOut(0); }

private:
    void ChooseHeader(const GameplayActivityType& type) {
        missionHeaderWrapper->Object().SetActive(type == GameplayActivityType::Mission);
        outpostHeaderWrapper->Object().SetActive(type == GameplayActivityType::Outpost);
        challengeHeaderWrapper->Object().SetActive(type == GameplayActivityType::Challenge);
        encounterHeaderWrapper->Object().SetActive(type == GameplayActivityType::Encounter);
    }

    Transform* missionHeaderWrapper = nullptr;
    Transform* encounterHeaderWrapper = nullptr;
    Transform* outpostHeaderWrapper = nullptr;
    Transform* challengeHeaderWrapper = nullptr;
    LocalizedLabel* missionNameLabel = nullptr;
    Transform* resourcesContainer = nullptr;
    DESCRIBED(MissionPassedPopupView)
};
DESCRIBE(MissionPassedPopupView, missionHeaderWrapper, encounterHeaderWrapper, outpostHeaderWrapper,
         challengeHeaderWrapper, missionNameLabel, resourcesContainer)
const ViewRegistration<MissionPassedPopupView> s_view{"MissionPassedPopupView"};

}  // namespace
}  // namespace game
