/*
 * Holds the two cash totals as reactive properties. Each change goes through SetValue, so that
 * subscribers such as the shown totals can react to it.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/ICashViewService.h"

namespace game {

class CashViewService final : public Implements<ICashViewService> {
public:
    IReadOnlyReactiveProperty<int>& Cash() override { return _cash; }
    IReadOnlyReactiveProperty<int>& SafeCash() override { return _safeCash; }
    void AddCash(int amount) override { _cash.SetValue(_cash.Value() + amount); }
    void AddSafeCash(int amount) override { _safeCash.SetValue(_safeCash.Value() + amount); }
    // Applies the amount as given, so keeping the total from going below zero is up to the caller.
    void SubtractCash(int amount) override { _cash.SetValue(_cash.Value() - amount); }
    void SubtractSafeCash(int amount) override { _safeCash.SetValue(_safeCash.Value() - amount); }

private:
    ReactiveProperty<int> _cash;
    ReactiveProperty<int> _safeCash;
};

}  // namespace game
