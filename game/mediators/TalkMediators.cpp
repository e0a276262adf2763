
#include "engine/container/EntryPoints.h"
#include "game/activities/conversations/ConversationDatabaseConfig.h"
#include "game/activities/conversations/IConversationService.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/common/signals/Signals.h"
#include "game/mediators/ViewNavigationTrackingMediator.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/popups/interactions/InteractionPopupViewModels.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/conversation/ConversationScreenViewModel.h"
#include "game/units/IUnit.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/stats/HealthSystem.h"
#include "game/world/interactions/IInteractableButtonsService.h"
#include "game/world/points/IPointOfInterest.h"

// Conversations, radio messages, and the button for using things.

namespace game {
namespace {

/// Goes from line to line. The player chooses if several can follow; if none does, the conversation is over. He can
/// also leave at any time.
class ConversationScreenViewMediator final : public AlsoImplements<ViewNavigationTrackingMediator, INeedInitialize> {
public:
    ConversationScreenViewMediator(IViewNavigationTrackingService* tracking, IWindowProvider* windowProvider,
                                   IConversationDatabaseConfiguration* databaseConfiguration,
                                   IConversationTypingConfiguration* typingConfiguration, IAssetDatabase* assetDatabase,
                                   IUINavigator* uiNavigator, IConversationProvider* conversationProvider,
                                   IConversationInfoProvider* conversationInfoProvider, IPlayerProvider* playerProvider,
                                   IInputService* inputService)
        : AlsoImplements(tracking),
          _windowProvider(windowProvider),
          _databaseConfiguration(databaseConfiguration),
          _typingConfiguration(typingConfiguration),
          _assetDatabase(assetDatabase),
          _uiNavigator(uiNavigator),
          _conversationProvider(conversationProvider),
          _conversationInfoProvider(conversationInfoProvider),
          _playerProvider(playerProvider),
          _inputService(inputService) {}

    void Initialize() override {
        _screen = _windowProvider->GetScreen<ConversationScreenViewModel>();
        Follow(*_screen);
        _screen->ClickShortAnswerButton.AddListener(
            {this, [this](int index) { ShowDialog(*_currentResponses.at(static_cast<std::size_t>(index))); }});
        _screen->RequestNextAction.AddListener(
            {this, [this] { HandleResponses(_currentUnitResponse->NextResponseIds); }});
        _screen->TypingDelay.SetValue(_typingConfiguration->TypingDelay());
        _screen->WaitingTime.SetValue(_typingConfiguration->WaitingTime());
    }
    /// A conversation counts as begun before its first line, so one without lines is over at once.
    void Enable() override {
        _currentConversation = &_databaseConfiguration->GetConversation(_conversationProvider->CurrentConversationId());
        _screen->Show().Execute(nullptr);
        const auto end = [this] { _uiNavigator->Show<BattleScreenViewModel>(); };
        _ends.Add(_inputService->GetState(InputActionId::Back)->OnPress().Subscribe({this, end}));
        if (_playerProvider->IsPlayerExist()) {
            const IUnit& player = *_playerProvider->Player();
            _ends.Add(player.DeathHandler()->OnDead().Subscribe({this, end}));
            _ends.Add(player.Health()->OnSubtractHealth().Subscribe({this, [end](int) { end(); }}));
        }
        HandleResponses(_currentConversation->StartResponses);
    }
    void Disable() override { _ends.Clear(); }

private:
    void HandleResponses(const std::vector<std::string>& ids) {
        _currentResponses = _currentConversation->GetUnitResponses(ids);
        _screen->HideAnswerButtons.Execute();
        if (_currentResponses.empty()) {
            _uiNavigator->Show<BattleScreenViewModel>();
        } else if (_currentResponses.size() == 1) {
            ShowDialog(*_currentResponses.front());
        } else {
            OfferAnswers();
        }
    }
    void OfferAnswers() {
        for (std::size_t i = 0; i < _currentResponses.size(); ++i) {
            const UnitResponse& response = *_currentResponses[i];
            _screen->SetShortAnswer.Execute(
                {.Icon = _assetDatabase->GetSprite(response.ActionIcon), .Message = response.ShortLineLocalized.Text()},
                static_cast<int>(i));
        }
        if (_currentUnitResponse != nullptr && _currentUnitResponse->IsPlayer) _screen->HideDialog.Execute();
    }
    void ShowDialog(const UnitResponse& response) {
        _currentUnitResponse = &response;
        _screen->HideAnswerButtons.Execute();
        _screen->ShowDialog.Execute(
            {.UnitName = _conversationInfoProvider->GetUnitName(response.IsPlayer, response.UnitId),
             .UnitMessage = response.LineLocalized.Text(),
             .Portrait = _conversationInfoProvider->GetUnitIcon(response.IsPlayer, response.UnitId, response.Emotion),
             .FlipIcon = response.PortraitFlip,
             .IsPlayer = response.IsPlayer});
    }

    IWindowProvider* _windowProvider;
    IConversationDatabaseConfiguration* _databaseConfiguration;
    IConversationTypingConfiguration* _typingConfiguration;
    IAssetDatabase* _assetDatabase;
    IUINavigator* _uiNavigator;
    IConversationProvider* _conversationProvider;
    IConversationInfoProvider* _conversationInfoProvider;
    IPlayerProvider* _playerProvider;
    IInputService* _inputService;
    Subscriptions _ends;  // going back or being hit ends the conversation
    ConversationScreenViewModel* _screen = nullptr;
    const Conversation* _currentConversation = nullptr;
    std::vector<const UnitResponse*> _currentResponses;  // the choices
    const UnitResponse* _currentUnitResponse = nullptr;  // the last one shown
};

class DialoguePopupViewMediator final : public Implements<IViewMediator, IInitializable> {
public:
    DialoguePopupViewMediator(ISignalObservable* signalObservable, IWindowProvider* windowProvider,
                              IHeroesSquadService* heroesSquadService)
        : _signalObservable(signalObservable),
          _windowProvider(windowProvider),
          _heroesSquadService(heroesSquadService) {}
    void Initialize() override {
        _dialoguePopup = _windowProvider->GetPopup<DialoguePopupViewModel>(true);
        _dialoguePopup->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _messages = _signalObservable->Listen<WalkieTalkieMessageSignal>({this, &DialoguePopupViewMediator::OnMessage});
        _heroes =
            _heroesSquadService->CharacterSelected().Subscribe({this, &DialoguePopupViewMediator::OnHeroSelected});
        Enable();  // nothing else shows it; without a message it is invisible
    }
    void Enable() override { _dialoguePopup->Show().Execute(nullptr); }
    void Disable() override {}

private:
    void OnMessage(const WalkieTalkieMessageSignal& signal) {
        _author = signal.Author;
        _dialoguePopup->ShowMessage.Execute({signal.Author, signal.Message, signal.Duration});
    }
    /// Nobody calls himself.
    void OnHeroSelected(const CharacterId& hero) {
        if (_author == "Characters/" + std::string(hero.Text()) + "/Name") _dialoguePopup->ShowMessage.Execute({});
    }

    ISignalObservable* _signalObservable;
    IWindowProvider* _windowProvider;
    IHeroesSquadService* _heroesSquadService;
    DialoguePopupViewModel* _dialoguePopup = nullptr;
    std::string _author;  // of the last message
    Subscription _messages, _heroes;
};

/// The button over something in the world. It disappears while its click is being carried out.
class InteractionsPopupViewMediator final : public AlsoImplements<ViewMediator, INeedInitialize, ITickable> {
public:
    InteractionsPopupViewMediator(IWindowProvider* windowProvider,
                                  IInteractableButtonsService* interactableButtonsService,
                                  IInteractableButtonViewFactory* interactableButtonViewFactory,
                                  IInputService* inputService)
        : _windowProvider(windowProvider),
          _interactableButtonsService(interactableButtonsService),
          _interactableButtonViewFactory(interactableButtonViewFactory),
          _inputService(inputService) {}
    void Initialize() override {
        _interactionsPopup = _windowProvider->GetPopup<InteractionsPopupViewModel>(true);
        Follow(*_interactionsPopup);
        Button().Click.AddListener({this, [this] { ClickAsync().Forget(); }});
        Button().IsActive.SetValue(false);
    }
    void Enable() override {
        _interactionsPopup->Show().Execute(nullptr);
        _disposable = _interactableButtonsService->CurrentActiveButton().Subscribe(
            {this, [this](const std::shared_ptr<IInteractableButton>& button) {
                 _currentButton = button;
                 if (!_isInteractionRunning) Setup();
             }});
        const auto onKey = [this] { Button().Click.Execute(); };
        _key = _inputService->GetState(InputActionId::AcceptActivity)->OnPress().Subscribe({this, onKey});
    }
    void Disable() override {
        _disposable.End();
        _key.End();
        _fill.End();
        _currentButton = nullptr;  // nobody would say when its place is gone
    }
    void Tick() override {
        if (_currentButton != nullptr) Button().Position.SetValue(_currentButton->PositionProvider().Position());
    }

private:
    InteractiveButtonViewModel& Button() const { return *_interactionsPopup->Button; }
    void Setup() {
        _fill.End();
        if (_currentButton != nullptr) _fill = _interactableButtonViewFactory->FillViewModel(_currentButton, Button());
        Button().IsActive.SetValue(_currentButton != nullptr);
    }
    Task<> ClickAsync() {
        if (_currentButton == nullptr || _isInteractionRunning) co_return;
        _isInteractionRunning = true;
        Button().IsActive.SetValue(false);
        _fill.End();
        std::exception_ptr failure;
        const std::shared_ptr<IInteractableButton> clicked = _currentButton;
        try {
            co_await clicked->ClickAsync();
        } catch (...) {
            failure = std::current_exception();
        }
        _isInteractionRunning = false;
        Setup();
        if (failure) std::rethrow_exception(failure);
    }

    IWindowProvider* _windowProvider;
    IInteractableButtonsService* _interactableButtonsService;
    IInteractableButtonViewFactory* _interactableButtonViewFactory;
    InteractionsPopupViewModel* _interactionsPopup = nullptr;
    std::shared_ptr<IInteractableButton> _currentButton;  // may be null
    IInputService* _inputService;
    Subscription _disposable, _key;
    Subscription _fill;  // keeps the button's view model up to date
    bool _isInteractionRunning = false;
};

}  // namespace

BINDING(ConversationScreenViewMediator) { builder.BindInterfacesTo<ConversationScreenViewMediator>(); }
BINDING(DialoguePopupViewMediator) { builder.BindInterfacesTo<DialoguePopupViewMediator>(); }
BINDING(InteractionsPopupViewMediator) { builder.BindInterfacesTo<InteractionsPopupViewMediator>(); }

}  // namespace game
