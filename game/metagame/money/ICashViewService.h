/*
 * Interface to the two cash totals. Observers get read-only properties, so a total changes only
 * through the add and subtract methods, which take the difference and not the new total.
 */
#pragma once
#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

/// The player's money, for screens to observe.
class ICashViewService {
public:
    virtual ~ICashViewService() = default;
    virtual IReadOnlyReactiveProperty<int>& Cash() = 0;
    virtual IReadOnlyReactiveProperty<int>& SafeCash() = 0;
    virtual void AddCash(int amount) = 0;
    virtual void AddSafeCash(int amount) = 0;
    virtual void SubtractCash(int amount) = 0;
    virtual void SubtractSafeCash(int amount) = 0;
};

}  // namespace game
