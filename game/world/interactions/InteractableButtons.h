/*
 * Defines two kinds of world button and the service that chooses which button is active. Both
 * kinds hand a click to a stored function and borrow their position from a provider, so the code
 * that creates them decides what a click does. The service gathers buttons through AddButton and
 * RemoveButton and elects again on those calls and on each tick, and readers follow the result
 * through CurrentActiveButton.
 */
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/world/interactions/IInteractableButtonsService.h"

namespace game {

class IHeroRules;
class IInteractableOfferStorage;
class IPlayerProvider;
class IPrice;

/// A button with a price.
class PayInteractableButton final : public IInteractableButton {
public:
    PayInteractableButton(std::function<Task<>()> clickAction, IPointOfInterestPositionProvider& positionProvider,
                          std::shared_ptr<const IPrice> price, std::string labelId)
        : Price(std::move(price)),
          LabelId(std::move(labelId)),
          _clickAction(std::move(clickAction)),
          _positionProvider(positionProvider) {}

    IPointOfInterestPositionProvider& PositionProvider() const override { return _positionProvider; }
    Task<> ClickAsync() override { return _clickAction(); }

    // The IInteractableButton interface shows neither price nor label, so a reader needs the
    // concrete class.
    const std::shared_ptr<const IPrice> Price;
    const std::string LabelId;  // a term

private:
    std::function<Task<>()> _clickAction;
    // Not owned: the provider must outlive the button.
    IPointOfInterestPositionProvider& _positionProvider;
};

/// A free button.
class FreeInteractableButton final : public IInteractableButton {
public:
    FreeInteractableButton(std::function<Task<>()> clickAction, IPointOfInterestPositionProvider& positionProvider,
                           std::string labelId)
        : LabelId(std::move(labelId)), _clickAction(std::move(clickAction)), _positionProvider(positionProvider) {}

    IPointOfInterestPositionProvider& PositionProvider() const override { return _positionProvider; }
    // Each click calls the function again, so one button can serve repeated uses.
    Task<> ClickAsync() override { return _clickAction(); }

    const std::string LabelId;  // a term

private:
    std::function<Task<>()> _clickAction;
    IPointOfInterestPositionProvider& _positionProvider;
};

/// Knows all buttons on offer. Shows the one nearest to the hero if he may use it and nothing for sale is even nearer,
/// as one key does both.
class InteractableButtonsService final : public Implements<IInteractableButtonsService, ITickable> {
public:
    InteractableButtonsService(IPlayerProvider* playerProvider, IHeroRules* heroRules,
                               IInteractableOfferStorage* offerStorage)
        : _playerProvider(playerProvider), _heroRules(heroRules), _offerStorage(offerStorage) {}
    void AddButton(std::shared_ptr<IInteractableButton> button) override;
    void RemoveButton(std::shared_ptr<IInteractableButton> button) override;
    IReadOnlyReactiveProperty<std::shared_ptr<IInteractableButton>>& CurrentActiveButton() override {
        return _currentActiveButton;
    }

    // The hero, the buttons and the offers can move without a call to AddButton or RemoveButton,
    // so the choice is made anew here.
    void Tick() override { Elect(); }

private:
    void Elect();
    std::shared_ptr<IInteractableButton> Nearest() const;

    IPlayerProvider* _playerProvider;
    IHeroRules* _heroRules;
    IInteractableOfferStorage* _offerStorage;
    std::vector<std::shared_ptr<IInteractableButton>> _buttons;  // in order of appearance
    // Holds an empty pointer while no button wins.
    ReactiveProperty<std::shared_ptr<IInteractableButton>> _currentActiveButton;
};

}  // namespace game
