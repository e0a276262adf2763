/*
 * Switches a unit's attributes on and off and keeps the calculated ones in step with them. Apply
 * and remove calls meet in Switch, which skips what is already as wanted, tells each changed
 * attribute's listeners, and recalculates if conditions check one of the given attributes. The
 * general event comes once at the end, unless it is muted. The list of active attributes and the
 * listeners' flags change together in SetActiveAttribute.
 */
#include "game/units/attributes/UnitAttributesState.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/Conditions.h"

namespace game {

namespace {

constexpr int MostPasses = 16;  // conditions that keep switching each other are a mistake in the settings

bool Contains(std::span<const UnitAttribute> list, const UnitAttribute& attribute) {
    return std::find(list.begin(), list.end(), attribute) != list.end();
}

}  // namespace

UnitAttributesState::UnitAttributesState(
    IUnit* unit, std::span<const ICalculatedUnitAttributeCondition* const> dynamicallyCalculatedAttributes)
    : _unit(unit) {
    for (const ICalculatedUnitAttributeCondition* condition : dynamicallyCalculatedAttributes) {
        if (condition == nullptr) continue;
        _dynamicAttributeConditions.push_back(condition);
        for (const UnitAttribute& read : condition->AttributesInCondition()) {
            // Several conditions can check the same attribute; it is stored once.
            if (!IsRead(read)) _attributesToAllowRecalculation.push_back(read);
        }
    }
    // Conditions can pass with no attributes on, as those with Excluded do, so they are applied
    // from the start.
    RecalculateDynamicAttributes();
}

bool UnitAttributesState::Has(const UnitAttribute& attribute) const { return Contains(_cachedAttributes, attribute); }

bool UnitAttributesState::HasAny(std::span<const UnitAttribute> attributes) const {
    return std::any_of(attributes.begin(), attributes.end(), [this](const UnitAttribute& one) { return Has(one); });
}

bool UnitAttributesState::IsRead(const UnitAttribute& attribute) const {
    return Contains(_attributesToAllowRecalculation, attribute);
}

ReactiveProperty<bool>& UnitAttributesState::GetAttributeState(const UnitAttribute& attribute) {
    for (Flag& flag : _attributes) {
        if (flag.Attribute == attribute) return *flag.IsOn;
    }
    return *_attributes.emplace_back(Flag{attribute, std::make_unique<ReactiveProperty<bool>>()}).IsOn;
}

// The list changes first, as listeners may read it.
void UnitAttributesState::SetActiveAttribute(const UnitAttribute& attribute, bool value) {
    ReactiveProperty<bool>& isOn = GetAttributeState(attribute);
    if (value) {
        _cachedAttributes.push_back(attribute);
    } else {
        // Erasing needs the attribute to be in the list; the callers make sure by comparing with
        // Has first.
        _cachedAttributes.erase(std::find(_cachedAttributes.begin(), _cachedAttributes.end(), attribute));
    }
    isOn.SetValue(value);
}

void UnitAttributesState::Switch(std::span<const UnitAttribute> attributes, bool on) {
    bool hasChanged = false;
    for (const UnitAttribute& attribute : attributes) {
        // Has is false for a missing attribute, so without the first test each apply would add it
        // again.
        if (attribute.IsMissing() || Has(attribute) == on) continue;
        SetActiveAttribute(attribute, on);
        hasChanged = true;
    }
    if (!hasChanged) return;
    // Both branches notify exactly once, since recalculating ends with Notify too.
    if (std::any_of(attributes.begin(), attributes.end(), [this](const UnitAttribute& one) { return IsRead(one); })) {
        RecalculateDynamicAttributes();
    } else {
        Notify();
    }
}

void UnitAttributesState::Notify() {
    if (!_lockNotifications) _onAttributesChanged();
}

void UnitAttributesState::RecalculateDynamicAttributes() {
    bool isSettled = false;
    // Repeats because a condition may depend on one that comes later. With "X if Y" before "Y if
    // Z", switching Z on changes Y in the first pass and X in the second.
    for (int pass = 0; pass < MostPasses && !isSettled; ++pass) {
        isSettled = true;
        for (const ICalculatedUnitAttributeCondition* condition : _dynamicAttributeConditions) {
            const UnitAttribute& attribute = condition->Attribute();
            // Reads the live list, so it sees what earlier conditions switched in this same pass.
            bool passes = condition->CanApplyAttribute(_cachedAttributes);
            if (attribute.IsMissing() || passes == Has(attribute)) continue;
            SetActiveAttribute(attribute, passes);
            // A change that no condition checks can't affect the others, so it needs no further
            // pass.
            if (IsRead(attribute)) isSettled = false;
        }
    }
    if (!isSettled) Log::Error("The calculated attributes of units switch each other for ever: " + ToString());
    Notify();
}

void UnitAttributesState::Reset() {
    // Silences only the general event; listeners of single attributes still hear each change.
    _lockNotifications = true;
    for (std::size_t i = 0; i < _attributes.size(); ++i) {  // listeners may add some
        // A copy, because a listener that adds a flag can move the vector's elements while this
        // one is in use.
        UnitAttribute attribute = _attributes[i].Attribute;
        if (Has(attribute)) SetActiveAttribute(attribute, false);
    }
    RecalculateDynamicAttributes();
    // Also ends an earlier MuteEvents. No general event is sent for the reset itself.
    _lockNotifications = false;
}

Subscription UnitAttributesState::Subscribe(const UnitAttribute& attribute, Delegate<void(bool, IUnit*)> action) {
    return GetAttributeState(attribute).Subscribe(
        {this, [this, action = std::move(action)](const bool& isOn) { action(isOn, _unit.Get()); }});
}

void UnitAttributesState::SubscribeToAnyChange(std::span<const UnitAttribute> attributes,
                                               Delegate<void(bool, IUnit*)> action, Subscriptions& disposables) {
    // The action is called at once for each attribute, and its bool tells the state of that one,
    // not of the group.
    for (const UnitAttribute& attribute : attributes) disposables.Add(Subscribe(attribute, action));
}

// With InBattle and IsBot on it gives "|InBattle|IsBot|", and with none "|".
std::string UnitAttributesState::ToString() const {
    std::string text = "|";
    for (const UnitAttribute& attribute : _cachedAttributes) text.append(attribute.Name()).append("|");
    return text;
}

}  // namespace game
