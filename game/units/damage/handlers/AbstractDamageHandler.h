#pragma once
#include "game/units/damage/IDamageHandler.h"

namespace game {

/// Links the steps of what a hit does. They keep nothing of a unit: all units share them.
class AbstractDamageHandler : public IDamageHandler {
public:
    /// Goes in right behind this one, with all that hangs on it; none cuts the chain here. Returns the chain's last.
    IDamageHandler* SetNextHandler(std::shared_ptr<IDamageHandler> next) override;
    IDamageHandler* Last() override { return NextHandler == nullptr ? this : NextHandler->Last(); }
    IDamageHandler* Next() const override { return NextHandler.get(); }
    bool CanHandleDamage(IUnit*, const DamageObject&) override { return true; }

protected:
    void PassOn(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) {
        if (NextHandler != nullptr) NextHandler->HandleDamage(unit, receivedDamage, args);
    }

private:
    std::shared_ptr<IDamageHandler> NextHandler;
};

/// A step that does its work and lets the hit go on.
class LinearDamageHandler : public AbstractDamageHandler {
public:
    void HandleDamage(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) final {
        ExecuteHandler(unit, receivedDamage, args);
        PassOn(unit, receivedDamage, args);
    }

protected:
    virtual void ExecuteHandler(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) = 0;
};

/// A step that may end what the hit does.
class ConditionalDamageHandler : public AbstractDamageHandler {
public:
    void HandleDamage(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) final {
        if (CanStartNextHandler(unit, receivedDamage, args)) PassOn(unit, receivedDamage, args);
    }

protected:
    virtual bool CanStartNextHandler(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) = 0;
};

}  // namespace game
