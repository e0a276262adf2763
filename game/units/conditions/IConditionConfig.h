#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// An authored condition, one class for each kind.
class IConditionConfig {
public:
    virtual ~IConditionConfig() = default;
};
class ICondition {
public:
    virtual ~ICondition() = default;
    virtual bool IsPassed() const = 0;
};
class IConditionFactory {
public:
    virtual ~IConditionFactory() = default;
    virtual std::shared_ptr<ICondition> Create(const IConditionConfig& conditionConfig) = 0;
};

struct TrueConditionConfig : IConditionConfig {
    DESCRIBED(TrueConditionConfig)
};
struct FalseConditionConfig : IConditionConfig {
    DESCRIBED(FalseConditionConfig)
};
struct IsDevelopmentBuildConditionConfig : IConditionConfig {
    DESCRIBED(IsDevelopmentBuildConditionConfig)
};
struct IsAvailableMissionTagConditionConfig : IConditionConfig {
    std::string missionTag;

    DESCRIBED(IsAvailableMissionTagConditionConfig)
};

}  // namespace game
