#pragma once
#include <memory>

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

class IConfigProviderService;
class IDamageHandler;

/// Makes the authored chain that every hit passes through.
class DamageHandlerFactory {
public:
    DamageHandlerFactory(IConfigProviderService* configProviderService, IObjectResolver* objectResolver)
        : _configProviderService(configProviderService), _objectResolver(objectResolver) {}
    std::shared_ptr<IDamageHandler> CreateChain() const;

private:
    IConfigProviderService* _configProviderService;
    IObjectResolver* _objectResolver;
};

}  // namespace game
