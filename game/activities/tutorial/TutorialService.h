#pragma once
#include <unordered_map>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/common/INeedInitialize.h"

namespace engine {
class IObjectResolver;
}

namespace game {

class ICashViewService;
class IConfigProviderService;
class IHeroesSquadService;
class ISignalObservable;
class ITutorialProgressService;
struct IUINavigator;
struct IWindowViewModelBase;
struct MetaTutorialSequence;
class SignalBus;
struct UpdateTutorialSignal;

/// Shows the way through menus such as the shop. Everything is checked again whenever something relevant happens.
class TutorialService final : public Implements<ITutorialService, INeedInitialize, IDisposable> {
public:
    TutorialService(ITutorialProgressService* tutorialProgressService, ICashViewService* cashViewService,
                    IConfigProviderService* configProviderService, IObjectResolver* objectResolver,
                    IUINavigator* uiNavigator, ISignalObservable* signalObservable,
                    IHeroesSquadService* heroesSquadService, SignalBus* signalBus);
    void Initialize() override;
    void Dispose() override;

    Event<const MetaTutorialStep*>& StepUpdate() override { return _stepUpdate; }
    bool IsFreePlayTutorialActive() const override { return _isFreePlayTutorialActive; }
    void SetIsFreePlayTutorialActive(bool isActive) override;
    void Update() override;
    void RegisterTutorialObject(const std::string& tag, SceneObject* tutorialObject) override;
    SceneObject* GetObjectByTag(const std::string& tag) const override;
    bool HasEvent(const TutorialEventId& tutorialEvent) const override;
    void AddEvent(const TutorialEventId& tutorialEvent) override;

private:
    void CompleteSequences();
    const MetaTutorialSequence* FindSequence();
    const MetaTutorialStep* FindStep();
    void OnSignal(const UpdateTutorialSignal&) { Update(); }

    ITutorialProgressService* _tutorialProgressService;
    ICashViewService* _cashViewService;
    IConfigProviderService* _configProviderService;
    IObjectResolver* _objectResolver;
    IUINavigator* _uiNavigator;
    ISignalObservable* _signalObservable;
    IHeroesSquadService* _heroesSquadService;
    SignalBus* _signalBus;
    Event<const MetaTutorialStep*> _stepUpdate;
    std::unordered_map<std::string, Ref<SceneObject>> _tutorialObjects;
    const MetaTutorialSequence* _currentTutorialSequence = nullptr;
    const MetaTutorialStep* _currentTutorialStep = nullptr;
    Subscriptions _disposables;
    bool _isFreePlayTutorialActive = false;
};

}  // namespace game
