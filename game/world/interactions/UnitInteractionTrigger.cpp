/*
 * Offers a paid interaction with an NPC and runs it once the payment succeeds. The trigger
 * combines three inputs, which are the player in range, the unit's condition and no interaction in
 * progress, into a single SetIsReady call. The payment method answers by adding or removing its
 * button, and a click on it pays and then runs the controller's actions. Starting and ending an
 * interaction changes the progress property, which the trigger listens to, so the two form a loop
 * that hides the button and brings it back. The factories build both from configs.
 */
#include "game/world/interactions/UnitInteractionTrigger.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/Random.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/popups/interactions/InteractionPopupViewModels.h"
#include "game/ui/services/IUIHintsService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/UnitUtils.h"
#include "game/units/detectors/ITriggerCollisionDetector.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/world/interactions/InteractableButtons.h"
#include "game/world/interactions/InteractionConfigs.h"
#include "game/world/interactions/UnitInteractionController.h"

namespace game {

DESCRIBE(PaymentInteractionTriggerMethodConfig, price, labelId, adPlacement)
DESCRIBE(UnitInteractionTriggerConfig, detectUnitRadius, unitConditionsToInteractConfig, interactionMethodConfig)

// ---- when

UnitInteractionTrigger::UnitInteractionTrigger(std::shared_ptr<IUnitConditionResolver> conditionResolver,
                                               std::shared_ptr<IInteractionTriggerMethod> interactionTriggerMethod,
                                               IUnit* unit, float detectUnitRadius)
    : _conditionResolver(std::move(conditionResolver)), _interactionTriggerMethod(std::move(interactionTriggerMethod)) {
    const std::string number = std::to_string(Random::Range(0, 10000));
    ITriggerCollisionDetector* detector =
        UnitUtils::AddTriggerDetector(unit, "UnitInteractionTrigger_CollisionDetector_" + number);
    detector->SetRadius(detectUnitRadius);
    _detector = detector->GameObject();
    _disposables.Add(detector->OnEnter().Subscribe({this, &UnitInteractionTrigger::OnEnter}));
    _disposables.Add(detector->OnExit().Subscribe({this, &UnitInteractionTrigger::OnExit}));
    // The new value is ignored because UpdateAvailability reads all inputs again, so one delegate
    // serves both properties.
    const Delegate<void(const bool&)> changed{this, [this](const bool&) { UpdateAvailability(); }};
    _disposables.Add(_conditionResolver->IsConditionPassed().Subscribe(changed));
    _disposables.Add(_interactionTriggerMethod->IsInteractionInProgress().Subscribe(changed));
}

UnitInteractionTrigger::~UnitInteractionTrigger() {
    // Ends the subscriptions first, so that neither the detector nor a property change can call
    // back and make the method ready again after the next line.
    _disposables.Clear();
    _interactionTriggerMethod->SetIsReady(false);
    if (_detector) _detector->Destroy();
}

void UnitInteractionTrigger::OnEnter(SceneObject* object) {
    // Once a player is held, further entries are ignored; objects on other layers are dropped
    // before the component lookup.
    if (_player || object->Layer() != UnitLayerUtility::UnitLayer) return;
    auto* unit = object->Get<IUnit>();
    if (unit != nullptr && unit->IsPlayer()) PlayerEnterArea(unit);
}
void UnitInteractionTrigger::OnExit(SceneObject* object) {
    auto* unit = object->Get<IUnit>();
    // Only the unit that was stored on entry can clear the range, so other units leaving change
    // nothing.
    if (unit != nullptr && _player == unit) PlayerLeaveArea(unit);
}
void UnitInteractionTrigger::PlayerEnterArea(IUnit* player) {
    _player = player;
    UpdateAvailability();
}
void UnitInteractionTrigger::PlayerLeaveArea(IUnit*) {
    _player = nullptr;
    UpdateAvailability();
}

void UnitInteractionTrigger::UpdateAvailability() {
    // With the player in range and the condition passed, this is true; a click sets progress and
    // makes it false, and the end of the interaction makes it true again if the other two still
    // hold.
    _interactionTriggerMethod->SetIsReady(_player && _conditionResolver->IsConditionPassed().Value() &&
                                          !_interactionTriggerMethod->IsInteractionInProgress().Value());
}

namespace {

// ---- how

/// A button with a price over the NPC.
class PaymentInteractionTriggerMethod final : public Lifetime, public IInteractionTriggerMethod {
public:
    // The click captures a Ref and not a bare this, because the buttons service also holds the
    // button and a click may come after this object is gone. The label text is read once, here.
    // The position provider belongs to the controller, so the button relies on the controller for
    // it.
    PaymentInteractionTriggerMethod(const PaymentInteractionTriggerMethodConfig& config,
                                    IPlayerProvider& playerProvider, IPaymentService& paymentService,
                                    IInteractableButtonsService& buttonsService,
                                    UnitInteractionController& interactable, IWindowProvider& windowProvider,
                                    IUIHintsService& hintsService)
        : _config(config),
          _playerProvider(playerProvider),
          _paymentService(paymentService),
          _buttonsService(buttonsService),
          _windowProvider(windowProvider),
          _hintsService(hintsService),
          _interactableObject(&interactable),
          _interactableButton(std::make_shared<PayInteractableButton>(
              [self = Ref<PaymentInteractionTriggerMethod>(this)] { return Start(self); },
              interactable.PositionProvider(), config.price, config.labelId.Text())) {}

    IReadOnlyReactiveProperty<bool>& IsInteractionInProgress() override { return _isInteractionInProgress; }
    void SetIsReady(bool isReady) override {
        if (isReady) {
            _buttonsService.AddButton(_interactableButton);
        } else {
            _buttonsService.RemoveButton(_interactableButton);
        }
    }

private:
    // Static, so that it can check the Ref before touching any member.
    static Task<> Start(Ref<PaymentInteractionTriggerMethod> method) {
        if (method) co_await method->StartInteractionAsync();
    }
    Task<> StartInteractionAsync() {
        // The trigger listens to this and withdraws the button while the interaction runs, so a
        // second click cannot start another payment meanwhile.
        _isInteractionInProgress.SetValue(true);
        // The guard's destructor clears the flag on an early co_return as well as on an exception.
        // The Ref check covers a method destroyed during an await.
        const Subscription progress([self = Ref<PaymentInteractionTriggerMethod>(this)] {  // however it ends
            if (self) self->_isInteractionInProgress.SetValue(false);
        });
        const PayResponse response = co_await _paymentService.TryPay(_config.price, _config.GetPaymentMetadata());
        if (response.ResponseState == ResponseState::NotEnoughResource) co_return TellThatItIsTooDear();
        // Other failures end without a message. The controller is checked here because it may have
        // gone while the payment was awaited.
        if (response.ResponseState != ResponseState::Success || !_interactableObject) co_return;
        // The player is fetched after the payment, not at the click. The token is a default one,
        // so nothing in this method cancels the actions.
        co_await _interactableObject->InteractAsync(_playerProvider.Player(), CancellationToken());
    }
    /// Shown where the button was.
    void TellThatItIsTooDear() {
        _hintsService.Show(_windowProvider.GetPopup<InteractionsPopupViewModel>()->Button->ViewTransform.Value(),
                           "ui_hint_message/NotEnoughResource");
    }

    // Held by reference, so the config must outlive this method.
    const PaymentInteractionTriggerMethodConfig& _config;
    IPlayerProvider& _playerProvider;
    IPaymentService& _paymentService;
    IInteractableButtonsService& _buttonsService;
    IWindowProvider& _windowProvider;
    IUIHintsService& _hintsService;
    // The controller owns the trigger, which owns this method, so a Ref back avoids a cycle of
    // owners.
    Ref<UnitInteractionController> _interactableObject;
    ReactiveProperty<bool> _isInteractionInProgress{false};
    std::shared_ptr<PayInteractableButton> _interactableButton;
};

class InteractionTriggerMethodFactory final : public Implements<IInteractionTriggerMethodFactory> {
public:
    InteractionTriggerMethodFactory(IPlayerProvider* playerProvider, IPaymentService* paymentService,
                                    IInteractableButtonsService* buttonsService, IWindowProvider* windowProvider,
                                    IUIHintsService* hintsService)
        : _playerProvider(*playerProvider),
          _paymentService(*paymentService),
          _buttonsService(*buttonsService),
          _windowProvider(*windowProvider),
          _hintsService(*hintsService) {}
    std::shared_ptr<IInteractionTriggerMethod> Build(const IInteractionTriggerMethodConfig& cfg,
                                                     UnitInteractionController& interactableObject) override {
        const auto* payment = dynamic_cast<const PaymentInteractionTriggerMethodConfig*>(&cfg);
        if (payment == nullptr) throw ArgumentOutOfRangeError("cfg");
        return MakeShared<PaymentInteractionTriggerMethod>(*payment, _playerProvider, _paymentService, _buttonsService,
                                                           interactableObject, _windowProvider, _hintsService);
    }

private:
    IPlayerProvider& _playerProvider;
    IPaymentService& _paymentService;
    IInteractableButtonsService& _buttonsService;
    IWindowProvider& _windowProvider;
    IUIHintsService& _hintsService;
};

class InteractionTriggerFactory final : public Implements<IInteractionTriggerFactory> {
public:
    InteractionTriggerFactory(IInteractionTriggerMethodFactory* methodFactory,
                              IUnitConditionResolverFactory* conditionResolverFactory)
        : _methodFactory(*methodFactory), _conditionResolverFactory(*conditionResolverFactory) {}
    std::shared_ptr<IInteractionTrigger> Build(const IInteractionTriggerConfig& config,
                                               IInteractableObject* interactableObject) override {
        // Both casts run before anything is built, so a wrong target or config throws with no
        // detector added. A null target throws as well.
        auto* interaction = dynamic_cast<UnitInteractionController*>(interactableObject);
        if (interaction == nullptr) throw ArgumentOutOfRangeError("interactableObject");
        const auto* unitConfig = dynamic_cast<const UnitInteractionTriggerConfig*>(&config);
        if (unitConfig == nullptr) throw ArgumentOutOfRangeError("config");
        IUnit* unit = interaction->Unit();
        // Both nested configs are dereferenced, so they must be set. The resolver and the method
        // are complete before the trigger's constructor subscribes to them.
        return MakeShared<UnitInteractionTrigger>(
            _conditionResolverFactory.Build(unit, *unitConfig->unitConditionsToInteractConfig),
            _methodFactory.Build(*unitConfig->interactionMethodConfig, *interaction), unit,
            unitConfig->detectUnitRadius);
    }

private:
    IInteractionTriggerMethodFactory& _methodFactory;
    IUnitConditionResolverFactory& _conditionResolverFactory;
};

}  // namespace

BINDING(InteractionTriggerMethodFactory) { builder.BindInterfacesTo<InteractionTriggerMethodFactory>(); }
BINDING(InteractionTriggerFactory) { builder.BindInterfacesTo<InteractionTriggerFactory>(); }

}  // namespace game
