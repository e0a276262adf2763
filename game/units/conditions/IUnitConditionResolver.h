#pragma once
#include <memory>

#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

class IUnit;

/// An authored requirement for a unit; each kind has its own class.
class IUnitConditionResolverConfig {
public:
    virtual ~IUnitConditionResolverConfig() = default;
};
class IUnitConditionResolver {
public:
    virtual ~IUnitConditionResolver() = default;
    virtual IReadOnlyReactiveProperty<bool>& IsConditionPassed() = 0;
};
class IUnitConditionResolverFactory {
public:
    virtual ~IUnitConditionResolverFactory() = default;
    virtual std::shared_ptr<IUnitConditionResolver> Build(IUnit* unit, const IUnitConditionResolverConfig& cfg) = 0;
};

}  // namespace game
