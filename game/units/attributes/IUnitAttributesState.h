#pragma once
#include <span>

#include "engine/base/Delegate.h"
#include "engine/base/Event.h"
#include "engine/base/Subscription.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IUnit;

/// A unit's current attributes. Each is either on or off, whoever set it.
class IUnitAttributesState {
public:
    virtual ~IUnitAttributesState() = default;
    virtual Event<>& OnAttributesChanged() = 0;
    virtual std::span<const UnitAttribute> Attributes() const = 0;  // in the order they were switched on
    virtual bool HasAny(std::span<const UnitAttribute> attributes) const = 0;
    virtual bool Has(const UnitAttribute& attribute) const = 0;
    virtual void TryApply(const UnitAttribute& attribute) = 0;
    virtual void TryApply(std::span<const UnitAttribute> attributes) = 0;
    virtual void TryRemove(const UnitAttribute& attribute) = 0;
    virtual void TryRemove(std::span<const UnitAttribute> attributes) = 0;
    virtual void Reset() = 0;
    virtual void MuteEvents() = 0;
    /// Called at once with the current value, then on each change.
    [[nodiscard]] virtual Subscription Subscribe(const UnitAttribute& attribute,
                                                 Delegate<void(bool, IUnit*)> action) = 0;
    virtual void SubscribeToAnyChange(std::span<const UnitAttribute> attributes, Delegate<void(bool, IUnit*)> action,
                                      Subscriptions& disposables) = 0;
};

}  // namespace game
