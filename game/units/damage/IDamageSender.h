#pragma once
#include <memory>
#include <string>
#include <vector>

namespace game {

class DamageObject;
class IUnit;

struct DamageSenderArguments {
    DamageObject* SentDamage = nullptr;
    std::vector<IUnit*> Handlers;  // the units that will receive it
};

/// One step in sending an attack.
class IDamageSender {
public:
    virtual ~IDamageSender() = default;
    virtual void SendDamage(IUnit* unit, DamageSenderArguments& args) = 0;
    virtual IDamageSender* SetNextSender(std::shared_ptr<IDamageSender> next) = 0;
    virtual IDamageSender* Last() = 0;
    virtual IDamageSender* Next() const = 0;
    virtual std::string Name() const = 0;
};

}  // namespace game
