#pragma once
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Something that happens to a prop when it is touched, damaged or destroyed. It can be undone.
class AbstractPropsAction : public Component {
public:
    virtual void Restore() {}  // even if never invoked
    virtual void Invoke() = 0;
};

/// Runs an action when a prop's health passes a value or stops exactly there.
struct HealthAction {
    float triggerHealthValue = 0;  // 0 to 1
    Ref<AbstractPropsAction> action;

    void TryInvoke(float newValue, float previousValue) const;

    DESCRIBED(HealthAction)
};

using PropsActionSet = std::vector<Ref<AbstractPropsAction>>;
struct PropsActionUtility {
    static void InvokeAll(const PropsActionSet& actions);
    static void RestoreAll(const PropsActionSet& actions);
    static void TryInvokeAll(std::span<const HealthAction> actions, float previousValue, float currentValue);
};

/// Changes how much a hit damages a prop.
class AbstractPropsDamageHandler : public Component {
public:
    virtual float GetDamage(float currentHealth, float damage) = 0;
    virtual void Restore() = 0;
};

/// The first hit that would destroy the prop leaves it some health.
class BlockFatalDamagePropsDamageHandler : public AbstractPropsDamageHandler {
public:
    float GetDamage(float currentHealth, float damage) override;
    void Restore() override { _isBlockedOnce = false; }

private:
    float _healthAfterBlockAmount = 0;
    bool _isBlockedOnce = false;

    DESCRIBED(BlockFatalDamagePropsDamageHandler)
};

}  // namespace game
