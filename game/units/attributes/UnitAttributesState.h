#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "game/units/attributes/IUnitAttributesState.h"

namespace game {

class ICalculatedUnitAttributeCondition;

/// A unit's attributes. Those that are on are in one short list, in the order they were switched on; each one's
/// listeners are stored separately.
class UnitAttributesState final : public Lifetime, public IUnitAttributesState {
public:
    UnitAttributesState(IUnit* unit,
                        std::span<const ICalculatedUnitAttributeCondition* const> dynamicallyCalculatedAttributes);

    Event<>& OnAttributesChanged() override { return _onAttributesChanged; }
    std::span<const UnitAttribute> Attributes() const override { return _cachedAttributes; }
    bool HasAny(std::span<const UnitAttribute> attributes) const override;
    bool Has(const UnitAttribute& attribute) const override;
    void TryApply(const UnitAttribute& attribute) override { Switch({&attribute, 1}, true); }
    void TryApply(std::span<const UnitAttribute> attributes) override { Switch(attributes, true); }
    void TryRemove(const UnitAttribute& attribute) override { Switch({&attribute, 1}, false); }
    void TryRemove(std::span<const UnitAttribute> attributes) override { Switch(attributes, false); }
    void Reset() override;
    void MuteEvents() override { _lockNotifications = true; }  // until the next reset
    [[nodiscard]] Subscription Subscribe(const UnitAttribute& attribute, Delegate<void(bool, IUnit*)> action) override;
    void SubscribeToAnyChange(std::span<const UnitAttribute> attributes, Delegate<void(bool, IUnit*)> action,
                              Subscriptions& disposables) override;
    std::string ToString() const;

private:
    struct Flag {
        UnitAttribute Attribute;
        std::unique_ptr<ReactiveProperty<bool>> IsOn;  // keeps its address when the list grows
    };
    ReactiveProperty<bool>& GetAttributeState(const UnitAttribute& attribute);
    void SetActiveAttribute(const UnitAttribute& attribute, bool value);
    void Switch(std::span<const UnitAttribute> attributes, bool on);
    bool IsRead(const UnitAttribute& attribute) const;
    void RecalculateDynamicAttributes();
    void Notify();

    Event<> _onAttributesChanged;
    std::vector<UnitAttribute> _cachedAttributes;
    std::vector<Flag> _attributes;                               // in the order they were first used
    std::vector<UnitAttribute> _attributesToAllowRecalculation;  // those that conditions check
    std::vector<const ICalculatedUnitAttributeCondition*> _dynamicAttributeConditions;
    Ref<IUnit> _unit;
    bool _lockNotifications = false;
};

}  // namespace game
