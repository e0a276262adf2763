#pragma once
#include <memory>
#include <string>
#include <utility>

#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/cutscenes/ICutscene.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/flow/FlowViewModels.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"

namespace game {

/// The base of challenges: an opening cutscene, and a progress bar for the goal. The configuration describes the
/// challenge in DescriptionLocalizationId.
template <class TConfig> class AbstractChallengeStage : public AbstractMissionStage<TConfig> {
protected:
    using AbstractMissionStage<TConfig>::AbstractMissionStage;

    bool BeginsElsewhere() const override { return true; }
    /// Uncovers the screen, and waits until the cutscene is over, with a countdown in its last seconds.
    Task<> ShowIntroAsync(Ref<ICutscene> cutscene, int countdownDuration, CancellationToken cancellationToken) {
        this->UncoverScreen();
        ShowDescription();
        if (cutscene) co_await this->ShowCutsceneWithCountdown(cancellationToken, countdownDuration, cutscene);
        this->UiNavigator->template Show<BattleScreenViewModel>();
    }
    void ShowDescription() {
        const std::string description(this->Config.DescriptionLocalizationId.Text());
        this->UiNavigator->template Show<ChallengeCutsceneScreenModel>()->SetupDescription.Execute(description);
    }
    /// Kept until the stage destroys it. Returns nullptr if the object has no cutscene.
    ICutscene* KeepCutscene(SceneObject* cutscene) {
        _cutscene = cutscene;
        return cutscene->template Get<ICutscene>();
    }
    void DestroyCutscene() {
        if (_cutscene) this->GameObjectFactory->Destroy(_cutscene.Get());
        _cutscene = nullptr;
    }

    /// It is hidden at first.
    std::shared_ptr<ProgressionObjective> RegisterProgress(ProgressionObjective::ProgressToText progressText) {
        return RegisterProgress(std::move(progressText), this->Config.MainGoalLocalizationId);
    }
    std::shared_ptr<ProgressionObjective> RegisterProgress(ProgressionObjective::ProgressToText progressText,
                                                           LocalizationId header) {
        auto objective = MakeShared<ProgressionObjective>(std::move(progressText),
                                                          std::make_shared<ProgressBarPopupConfigModifier>(header));
        this->RegisterObjective(objective);
        return objective;
    }

private:
    Ref<SceneObject> _cutscene;
};

}  // namespace game
