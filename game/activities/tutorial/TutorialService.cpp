#include "game/activities/tutorial/TutorialService.h"

#include <algorithm>
#include <utility>

#include "game/activities/tutorial/FreePlayTutorialEnabledSignal.h"
#include "game/activities/tutorial/TutorialConfiguration.h"
#include "game/common/Binding.h"
#include "game/common/Ids.h"
#include "game/common/SignalBus.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/progress/ITutorialProgressService.h"
#include "game/ui/binding/IUINavigator.h"

namespace game {

BINDING(TutorialService) { builder.BindInterfacesTo<TutorialService>(); }

TutorialService::TutorialService(ITutorialProgressService* tutorialProgressService, ICashViewService* cashViewService,
                                 IConfigProviderService* configProviderService, IObjectResolver* objectResolver,
                                 IUINavigator* uiNavigator, ISignalObservable* signalObservable,
                                 IHeroesSquadService* heroesSquadService, SignalBus* signalBus)
    : _tutorialProgressService(tutorialProgressService),
      _cashViewService(cashViewService),
      _configProviderService(configProviderService),
      _objectResolver(objectResolver),
      _uiNavigator(uiNavigator),
      _signalObservable(signalObservable),
      _heroesSquadService(heroesSquadService),
      _signalBus(signalBus) {}

void TutorialService::Initialize() {
    const auto onScreen = [this](IWindowViewModelBase*) { Update(); };
    _disposables.Add(_signalObservable->Listen<UpdateTutorialSignal>({this, &TutorialService::OnSignal}));
    _disposables.Add(_uiNavigator->OnShowScreen().Subscribe({this, onScreen}));
    _disposables.Add(_uiNavigator->OnHideScreen().Subscribe({this, onScreen}));
    _disposables.Add(
        _heroesSquadService->CharacterSelected().Subscribe({this, [this](const CharacterId&) { Update(); }}));
    _disposables.Add(_cashViewService->Cash().Subscribe({this, [this](int) { Update(); }}));
}
void TutorialService::Dispose() { _disposables.Clear(); }

void TutorialService::SetIsFreePlayTutorialActive(bool isActive) {
    _isFreePlayTutorialActive = isActive;
    if (!isActive) return;
    _signalBus->Fire(FreePlayTutorialEnabledSignal{});
    Update();
}

// ---- next sequence and step

namespace {

bool HoldAll(const std::vector<std::shared_ptr<ITutorialCondition>>& conditions, IObjectResolver& resolver) {
    return std::all_of(conditions.begin(), conditions.end(), [&](const auto& one) { return one->Check(resolver); });
}
void RunAll(const std::vector<std::shared_ptr<ITutorialAction>>& actions, IObjectResolver& resolver) {
    for (const auto& action : actions) action->Execute(resolver);
}

}  // namespace

/// The actions may call this again, so the current sequence and step are stored first.
void TutorialService::Update() {
    CompleteSequences();
    const MetaTutorialSequence* sequence = FindSequence();
    if (std::exchange(_currentTutorialSequence, sequence) != sequence && sequence != nullptr) {
        RunAll(sequence->ActivateActions, *_objectResolver);
    }
    const MetaTutorialStep* step = FindStep();
    if (std::exchange(_currentTutorialStep, step) == step) return;
    if (step != nullptr) RunAll(step->ActivateActions, *_objectResolver);
    _stepUpdate(_currentTutorialStep);
}

void TutorialService::CompleteSequences() {
    for (const MetaTutorialSequence& sequence :
         _configProviderService->Get<TutorialConfiguration>()->Meta.TutorialSequences) {
        const auto& completed = _tutorialProgressService->GetCompletedSequences();
        if (std::find(completed.begin(), completed.end(), sequence.Name) == completed.end() &&
            HoldAll(sequence.CompletionConditions, *_objectResolver)) {
            _tutorialProgressService->CompleteSequence(sequence.Name);
        }
    }
}
/// The first suitable one.
const MetaTutorialSequence* TutorialService::FindSequence() {
    const auto& completed = _tutorialProgressService->GetCompletedSequences();
    for (const MetaTutorialSequence& sequence :
         _configProviderService->Get<TutorialConfiguration>()->Meta.TutorialSequences) {
        if (std::find(completed.begin(), completed.end(), sequence.Name) == completed.end() &&
            HoldAll(sequence.ActivationConditions, *_objectResolver)) {
            return &sequence;
        }
    }
    return nullptr;
}
/// The latest step that has begun and isn't complete.
const MetaTutorialStep* TutorialService::FindStep() {
    if (_currentTutorialSequence == nullptr) return nullptr;
    const auto& steps = _currentTutorialSequence->Steps;
    const auto found = std::find_if(steps.rbegin(), steps.rend(), [this](const MetaTutorialStep& step) {
        return HoldAll(step.ActivationConditions, *_objectResolver) &&
               !HoldAll(step.CompletionConditions, *_objectResolver);
    });
    return found == steps.rend() ? nullptr : &*found;
}

// ---- objects and progress

void TutorialService::RegisterTutorialObject(const std::string& tag, SceneObject* tutorialObject) {
    _tutorialObjects[tag] = tutorialObject;
}
SceneObject* TutorialService::GetObjectByTag(const std::string& tag) const {
    const auto found = _tutorialObjects.find(tag);
    return found == _tutorialObjects.end() ? nullptr : found->second.Get();
}
bool TutorialService::HasEvent(const TutorialEventId& tutorialEvent) const {
    return _tutorialProgressService->HasEvent(tutorialEvent);
}
void TutorialService::AddEvent(const TutorialEventId& tutorialEvent) {
    _tutorialProgressService->AddEvent(tutorialEvent);
}

}  // namespace game
