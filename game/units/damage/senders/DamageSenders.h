#pragma once
#include "game/units/damage/IDamageSender.h"

namespace game {

class ICombatMessagesReceiver;
struct UnitDamageSendersConfig;

/// Links the steps of sending an attack.
class AbstractDamageSender : public IDamageSender {
public:
    /// Inserts `next` and its whole chain right behind this step; nullptr cuts the chain here. Returns the last step.
    IDamageSender* SetNextSender(std::shared_ptr<IDamageSender> next) override;
    IDamageSender* Last() override { return _nextSender == nullptr ? this : _nextSender->Last(); }
    IDamageSender* Next() const override { return _nextSender.get(); }

private:
    std::shared_ptr<IDamageSender> _nextSender;
};

/// A step that does its work and always passes the attack on.
class LinearDamageSender : public AbstractDamageSender {
public:
    void SendDamage(IUnit* unit, DamageSenderArguments& args) final {
        ExecuteReceiveDamageStep(unit, args);
        if (Next() != nullptr) Next()->SendDamage(unit, args);
    }

protected:
    virtual void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) = 0;
};

/// A step that can hold the attack back.
class ConditionalDamageSender : public AbstractDamageSender {
public:
    void SendDamage(IUnit* unit, DamageSenderArguments& args) final {
        if (Next() != nullptr && IsNeedStartNextSender(args)) Next()->SendDamage(unit, args);
    }

protected:
    virtual bool IsNeedStartNextSender(const DamageSenderArguments& args) = 0;
};

class CalculationsDamageSender final : public LinearDamageSender {
public:
    std::string Name() const override { return "CalculationsDamageSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit*, DamageSenderArguments&) override {}
};

class DebugDamageSender final : public LinearDamageSender {
public:
    std::string Name() const override { return "DebugDamageSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit*, DamageSenderArguments&) override {}
};

/// Adds kinds of damage depending on the sender's state.
class DamageAttributeModificatorSender final : public LinearDamageSender {
public:
    explicit DamageAttributeModificatorSender(const UnitDamageSendersConfig* config) : Config(config) {}
    std::string Name() const override { return "DamageAttributeModificatorSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
    const UnitDamageSendersConfig* Config;
};

/// Changes the damage depending on the sender's state.
class DamageModificatorSender final : public LinearDamageSender {
public:
    explicit DamageModificatorSender(const UnitDamageSendersConfig* config) : Config(config) {}
    std::string Name() const override { return "DamageModificatorSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
    const UnitDamageSendersConfig* Config;
};

/// Delivers the damage. Each victim gets its own copy; the original stays with the sender.
class HitDamageSender final : public LinearDamageSender {
public:
    explicit HitDamageSender(ICombatMessagesReceiver* messages) : _combatMessagesReceiver(messages) {}
    std::string Name() const override { return "HitDamageSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
    ICombatMessagesReceiver* _combatMessagesReceiver;
};

class StoreLastTargetDamageSender final : public LinearDamageSender {
public:
    std::string Name() const override { return "StoreLastTargetDamageSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
};

}  // namespace game
