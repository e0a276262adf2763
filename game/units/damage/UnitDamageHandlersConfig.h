#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class IDamageHandler;

/// Makes one step of the chain that hits pass through; each kind of step has its own class.
class AbstractDamageHandlerBuilder {
public:
    virtual ~AbstractDamageHandlerBuilder() = default;
    virtual std::shared_ptr<IDamageHandler> Build(IObjectResolver& resolver) const = 0;
    virtual std::string Name() const;  // the class's name without "HandlerBuilder"
};
struct UnitDamageHandlersConfig {
    std::vector<std::shared_ptr<AbstractDamageHandlerBuilder>> Handlers;  // in the order they run

    DESCRIBED(UnitDamageHandlersConfig)
};

}  // namespace game
