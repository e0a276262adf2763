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
#include "game/units/player/IHeroRules.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Teaches the controls step by step while the player roams the city. A step starts once its conditions hold. It pauses
/// while they don't, and during death, fights, conversations, challenges and visits to the safe house. Ignored steps
/// make room for others and come back later. What the player has already done by himself isn't taught.
class SkillTutorialService final : public Implements<ISkillTutorialContext, ITickable> {
public:
    SkillTutorialService(ITutorialProgressService* tutorialProgressService,
                         IConfigProviderService* configProviderService, IObjectResolver* objectResolver,
                         IPlayerProvider* playerProvider, IFreePlayStatusProvider* freePlayStatusProvider,
                         IGlobalActivitiesProvider* globalActivitiesProvider,
                         ISafeHouseStatusProvider* safeHouseStatusProvider, IHeroRules* heroRules)
        : _tutorialProgressService(tutorialProgressService),
          _configProviderService(configProviderService),
          _objectResolver(objectResolver),
          _playerProvider(playerProvider),
          _freePlayStatusProvider(freePlayStatusProvider),
          _globalActivitiesProvider(globalActivitiesProvider),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _heroRules(heroRules) {}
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
            // A tutorial that is being shown ends by itself.
            const bool isShown = &sequence == _sequence && _isStepActive;
            if (!isShown && !IsCompleted(sequence) && IsKnown(sequence)) Complete(sequence);
        }
    }
    bool IsKnown(const SkillTutorialSequence& sequence) const {
        if (!sequence.CompletionConditions.empty() && Hold(sequence.CompletionConditions)) return true;
        const bool isOneDeed = sequence.Steps.size() == 1 && sequence.Steps.front().Patience > 0;
        // The button for jumping also skips scenes, brakes cars and answers windows.
        return isOneDeed && _heroRules->May(HeroAct::MoveAbout) && Hold(sequence.Steps.front().CompletionConditions);
    }
    void Begin() {
        for (const SkillTutorialSequence& sequence : Sequences()) {
            if (IsCompleted(sequence) || Clock::RealTime() < _ignored[&sequence].Until) continue;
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
            _isFollowed = false;
            _currentStepActivationTimestamp = Clock::RealTime() - std::exchange(_shown[_sequence], 0.0f);
            Run(_sequence->FailActions);  // removes what an earlier attempt may have left
            Run(step.ActivateActions);
            return;
        }
        constexpr float Noticed = 1.5f;  // s; otherwise the player wouldn't notice that it was completed
        const float shown = Clock::RealTime() - _currentStepActivationTimestamp;
        _isFollowed = _isFollowed || Hold(step.CompletionConditions);
        if (_isFollowed) {
            if (shown < Noticed) return;
            _isStepActive = false;
            ++_step;
            Run(step.CompleteActions);
        } else if (step.Patience > 0 && shown > step.Patience) {
            _isStepActive = false;
            Run(step.GiveUpActions);
            Ignore();
        } else if (!Hold(step.ActivationConditions)) {
            Interrupt();
            LetGo();
        }
    }
    void Ignore() {
        constexpr float Rest = 150;  // s
        constexpr int Often = 3;     // after that he isn't interested
        Ignored& ignored = _ignored[_sequence];
        ignored.Until = Clock::RealTime() + Rest;
        if (++ignored.Times == Often) _tutorialProgressService->CompleteSequence(_sequence->Name);
        _sequence = nullptr;
    }
    /// A tutorial that hasn't started yet doesn't hold up the others.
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
        Run(_sequence->FailActions);
        if (_isFollowed) return static_cast<void>(++_step);
        _shown[_sequence] = Clock::RealTime() - _currentStepActivationTimestamp;
    }

    ITutorialProgressService* _tutorialProgressService;
    IConfigProviderService* _configProviderService;
    IObjectResolver* _objectResolver;
    IPlayerProvider* _playerProvider;
    IFreePlayStatusProvider* _freePlayStatusProvider;
    IGlobalActivitiesProvider* _globalActivitiesProvider;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    IHeroRules* _heroRules;
    const SkillTutorialSequence* _sequence = nullptr;
    std::size_t _step = 0;
    bool _isStepActive = false;
    bool _isFollowed = false;  // the player has done the current step
    float _currentStepActivationTimestamp = 0;
    std::map<const SkillTutorialSequence*, float> _shown;  // s for which an interrupted step was shown
    struct Ignored {
        int Times = 0;
        float Until = 0;  // s of real time
    };
    std::map<const SkillTutorialSequence*, Ignored> _ignored;
};

}  // namespace

BINDING(SkillTutorialService) { builder.BindInterfacesTo<SkillTutorialService>(); }

}  // namespace game
