#pragma once
#include "game/units/damage/IDamageHandler.h"

namespace game {

/// Links the steps of processing a hit. They store nothing about a unit, as all units share them.
class AbstractDamageHandler : public IDamageHandler {
public:
    /// Inserts `next` and its whole chain right behind this step; nullptr cuts the chain here. Returns the last step.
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

/// A step that does its work and always passes the hit on.
class LinearDamageHandler : public AbstractDamageHandler {
public:
    void HandleDamage(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) final {
        ExecuteHandler(unit, receivedDamage, args);
        PassOn(unit, receivedDamage, args);
    }

protected:
    virtual void ExecuteHandler(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) = 0;
};

/// A step that can stop the hit here.
class ConditionalDamageHandler : public AbstractDamageHandler {
public:
    void HandleDamage(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) final {
        if (CanStartNextHandler(unit, receivedDamage, args)) PassOn(unit, receivedDamage, args);
    }

protected:
    virtual bool CanStartNextHandler(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) = 0;
};

}  // namespace game
