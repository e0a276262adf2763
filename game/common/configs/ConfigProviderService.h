#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "engine/container/ServiceKey.h"

namespace game {
using namespace engine;

/// Provides the authored configuration objects by their exact type.
class IConfigProviderService {
public:
    virtual ~IConfigProviderService() = default;
    template <class T> T* Get() { return static_cast<T*>(Get(KeyOf<T>())); }  // nullptr: there is none

protected:
    virtual void* Get(ServiceKey type) = 0;
};

struct ConfigEntry {
    template <class T> explicit ConfigEntry(T* config) : Type(KeyOf<T>()), Config(config) {}
    ServiceKey Type;
    void* Config;
};

class ConfigProviderService final : public Implements<IConfigProviderService> {
public:
    explicit ConfigProviderService(const std::vector<ConfigEntry>& configs);  // an error if a type occurs twice

private:
    void* Get(ServiceKey type) override;
    OrderedMap<ServiceKey, void*> _configs;
};

}  // namespace game
