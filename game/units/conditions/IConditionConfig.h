#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// An authored condition; each kind has its own class.
class IConditionConfig {
public:
    virtual ~IConditionConfig() = default;
    virtual std::string Name() const = 0;  // shown in authoring tools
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
    std::string Name() const override { return "Always true"; }
    DESCRIBED(TrueConditionConfig)
};
struct FalseConditionConfig : IConditionConfig {
    std::string Name() const override { return "Always false"; }
    DESCRIBED(FalseConditionConfig)
};
struct IsDevelopmentBuildConditionConfig : IConditionConfig {
    std::string Name() const override { return "Is Development Build"; }
    DESCRIBED(IsDevelopmentBuildConditionConfig)
};
struct IsAvailableMissionTagConditionConfig : IConditionConfig {
    std::string Name() const override { return "Is available mission tag:(" + missionTag + ") ?"; }

    std::string missionTag;

    DESCRIBED(IsAvailableMissionTagConditionConfig)
};

}  // namespace game
