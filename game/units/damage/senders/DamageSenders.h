#pragma once
#include "game/units/damage/IDamageSender.h"

namespace game {

class ICombatMessagesReceiver;
struct UnitDamageSendersConfig;

/// Links the steps of how an attack leaves its attacker.
class AbstractDamageSender : public IDamageSender {
public:
    /// Goes in right behind this one, with all that hangs on it; none cuts the chain here. Returns the chain's last.
    IDamageSender* SetNextSender(std::shared_ptr<IDamageSender> next) override;
    IDamageSender* Last() override { return _nextSender == nullptr ? this : _nextSender->Last(); }
    IDamageSender* Next() const override { return _nextSender.get(); }

private:
    std::shared_ptr<IDamageSender> _nextSender;
};

/// A step that does its work and lets the attack go on.
class LinearDamageSender : public AbstractDamageSender {
public:
    void SendDamage(IUnit* unit, DamageSenderArguments& args) final {
        ExecuteReceiveDamageStep(unit, args);
        if (Next() != nullptr) Next()->SendDamage(unit, args);
    }

protected:
    virtual void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) = 0;
};

/// A step that may keep the attack back.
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

/// Adds kinds to the damage by the state that its sender is in.
class DamageAttributeModificatorSender final : public LinearDamageSender {
public:
    explicit DamageAttributeModificatorSender(const UnitDamageSendersConfig* config) : Config(config) {}
    std::string Name() const override { return "DamageAttributeModificatorSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
    const UnitDamageSendersConfig* Config;
};

/// Changes the damage by the state that its sender is in.
class DamageModificatorSender final : public LinearDamageSender {
public:
    explicit DamageModificatorSender(const UnitDamageSendersConfig* config) : Config(config) {}
    std::string Name() const override { return "DamageModificatorSender"; }

private:
    void ExecuteReceiveDamageStep(IUnit* unit, DamageSenderArguments& args) override;
    const UnitDamageSendersConfig* Config;
};

/// Hands it over. Each victim gets a copy of its own; the damage itself stays with whoever sent it.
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
