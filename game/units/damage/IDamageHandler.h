#pragma once
#include <memory>
#include <string>

namespace game {

class DamageObject;
class IUnit;

struct DamageHandlerArguments {
    bool InterruptAttack = false;  // the hit interrupts its victim
    std::string Logs;
};

/// One step in processing a hit on its victim; all units share one chain.
class IDamageHandler {
public:
    virtual ~IDamageHandler() = default;
    virtual void HandleDamage(IUnit* unit, DamageObject& receivedDamage, DamageHandlerArguments& args) = 0;
    virtual bool CanHandleDamage(IUnit* unit, const DamageObject& receivedDamage) = 0;
    virtual IDamageHandler* SetNextHandler(std::shared_ptr<IDamageHandler> next) = 0;
    virtual IDamageHandler* Last() = 0;
    virtual IDamageHandler* Next() const = 0;
    virtual std::string Name() const = 0;
    template <class T> T* Get() {
        for (IDamageHandler* handler = this; handler != nullptr; handler = handler->Next()) {
            if (T* found = dynamic_cast<T*>(handler)) return found;
        }
        return nullptr;
    }
};

}  // namespace game
