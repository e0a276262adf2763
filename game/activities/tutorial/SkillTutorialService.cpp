#include <algorithm>
#include <map>
#include <utility>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Clock.h"
#include "game/activities/freeplay/IFreePlayStatusProvider.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/activities/tutorial/TutorialConfiguration.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/progress/ITutorialProgressService.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Teaches how to play, one step after the other, while the player roams about. A step begins when its conditions allow
/// it, however late. It waits when they no longer do, and during death, fights, talks, challenges and the safe house;
/// then it goes on for as long as it had left. Nobody is taught what he has done meanwhile.
class SkillTutorialService final : public Implements<ISkillTutorialContext, ITickable> {
public:
    SkillTutorialService(ITutorialProgressService* tutorialProgressService,
                         IConfigProviderService* configProviderService, IObjectResolver* objectResolver,
                         IPlayerProvider* playerProvider, IFreePlayStatusProvider* freePlayStatusProvider,
                         IGlobalActivitiesProvider* globalActivitiesProvider,
                         ISafeHouseStatusProvider* safeHouseStatusProvider)
        : _tutorialProgressService(tutorialProgressService),
          _configProviderService(configProviderService),
          _objectResolver(objectResolver),
          _playerProvider(playerProvider),
          _freePlayStatusProvider(freePlayStatusProvider),
          _globalActivitiesProvider(globalActivitiesProvider),
          _safeHouseStatusProvider(safeHouseStatusProvider) {}
    float CurrentStepActivationTimestamp() const override { return _currentStepActivationTimestamp; }

    void Tick() override {
        const IUnit* player = _playerProvider->Player();
        const bool canLearn = player != nullptr && player->IsExist() && player->IsActive() &&
                              _freePlayStatusProvider->IsFreePlay() &&
                              !_safeHouseStatusProvider->IsInSafeHouse().Value() &&
                              !_globalActivitiesProvider->IsChallengeRunning().Value().value_or(false);
        if (player != nullptr && player->IsExist()) LearnByDoing();
        if (!canLearn) return Interrupt();
        if (_sequence == nullptr) Begin();
        if (_sequence != nullptr) Continue();
    }

private:
    using Conditions = std::vector<std::shared_ptr<ITutorialCondition>>;
    using Actions = std::vector<std::shared_ptr<ITutorialAction>>;

    bool Hold(const Conditions& conditions) const {
        return std::all_of(conditions.begin(), conditions.end(),
                           [this](const auto& one) { return one->Check(*_objectResolver); });
    }
    void Run(const Actions& actions) const {
        for (const auto& action : actions) action->Execute(*_objectResolver);
    }

    const std::vector<SkillTutorialSequence>& Sequences() const {
        return _configProviderService->Get<TutorialConfiguration>()->Skills.TutorialSequences;
    }
    bool IsCompleted(const SkillTutorialSequence& sequence) const {
        const auto& completed = _tutorialProgressService->GetCompletedSequences();
        return std::find(completed.begin(), completed.end(), sequence.Name) != completed.end();
    }
    void LearnByDoing() {
        for (const SkillTutorialSequence& sequence : Sequences()) {
            // What is being shown ends in its own way: nobody else takes it from the screen.
            const bool isShown = &sequence == _sequence && _isStepActive;
            if (isShown || sequence.CompletionConditions.empty() || IsCompleted(sequence)) continue;
            if (Hold(sequence.CompletionConditions)) Complete(sequence);
        }
    }
    void Begin() {
        for (const SkillTutorialSequence& sequence : Sequences()) {
            if (IsCompleted(sequence)) continue;
            if (!sequence.Steps.empty() && !Hold(sequence.Steps.front().ActivationConditions)) continue;
            _sequence = &sequence;
            _step = 0;
            return;
        }
    }
    void Continue() {
        if (_step == _sequence->Steps.size()) return Complete(*_sequence);
        const SkillTutorialStep& step = _sequence->Steps[_step];
        if (!_isStepActive) {
            if (!Hold(step.ActivationConditions)) return LetGo();
            _isStepActive = true;
            _currentStepActivationTimestamp = Clock::RealTime() - std::exchange(_shown[_sequence], 0.0f);
            Run(step.ActivateActions);
        } else if (Hold(step.CompletionConditions)) {
            _isStepActive = false;
            ++_step;
            Run(step.CompleteActions);
        } else if (!Hold(step.ActivationConditions)) {
            Interrupt();
            LetGo();
        }
    }
    /// A tutorial that was not begun yet doesn't hold back the others.
    void LetGo() {
        if (_step == 0) _sequence = nullptr;
    }
    void Complete(const SkillTutorialSequence& sequence) {
        if (&sequence == _sequence) _sequence = nullptr;
        _tutorialProgressService->CompleteSequence(sequence.Name);
        Run(sequence.CompleteActions);
    }
    void Interrupt() {
        if (!_isStepActive) return;
        _isStepActive = false;
        _shown[_sequence] = Clock::RealTime() - _currentStepActivationTimestamp;
        Run(_sequence->FailActions);
    }

    ITutorialProgressService* _tutorialProgressService;
    IConfigProviderService* _configProviderService;
    IObjectResolver* _objectResolver;
    IPlayerProvider* _playerProvider;
    IFreePlayStatusProvider* _freePlayStatusProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    const SkillTutorialSequence* _sequence = nullptr;
    std::size_t _step = 0;
    bool _isStepActive = false;
    float _currentStepActivationTimestamp = 0;
    std::map<const SkillTutorialSequence*, float> _shown;  // s, of a step that was interrupted
};

}  // namespace

BINDING(SkillTutorialService) { builder.BindInterfacesTo<SkillTutorialService>(); }

}  // namespace game
