/*
 * Offers the safe house status as an observable flag and, separately, the data for navigating to
 * the house.
 */
#pragma once
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

class ISafeHouseStatusProvider {
public:
    virtual ~ISafeHouseStatusProvider() = default;
    virtual IReadOnlyReactiveProperty<bool>& IsInSafeHouse() = 0;
};
// Extends the provider, so whoever holds the storage can also read and observe the flag that it
// sets.
class ISafeHouseStatusStorage : public Extends<ISafeHouseStatusProvider> {
public:
    virtual void SetInSafeHouse(bool isInSafeHouse) = 0;
};
class ISafeHouseNavigationProvider {
public:
    virtual ~ISafeHouseNavigationProvider() = default;
    virtual bool IsSafeHouseNavigationActive() const = 0;
    virtual Vector2 SafeHousePosition() const = 0;  // x and z of the world
};

}  // namespace game
