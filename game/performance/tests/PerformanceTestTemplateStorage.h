/*
 * Describes performance tests as data: a template is a named list of steps, and each step is a
 * small configuration that can tell its own name. The steps hold only parameters and don't carry
 * anything out themselves. Users get the ids from the storage interface and exchange an id for its
 * template. The storage keeps the templates by value, so what it returns lives only as long as
 * they do.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/container/Implements.h"
#include "game/performance/tests/PerformanceTestTemplateId.h"

namespace game {
using namespace engine;

struct AbstractPerformanceStepConfig {
    virtual ~AbstractPerformanceStepConfig() = default;
    virtual std::string StepName() const = 0;

    DESCRIBED(AbstractPerformanceStepConfig)
};
struct DelayPerformanceStepConfig : AbstractPerformanceStepConfig {
    std::string StepName() const override;
    float delay = 0;  // s

    DESCRIBED(DelayPerformanceStepConfig)
};
struct MoveToPositionPerformanceTestStepConfig : AbstractPerformanceStepConfig {
    std::string StepName() const override { return "Move to position"; }
    Vector3 position{0};
    float speed = 0;  // m/s
    bool teleport = false;

    DESCRIBED(MoveToPositionPerformanceTestStepConfig)
};
struct RotateAroundPerformanceTestStepConfig : AbstractPerformanceStepConfig {
    // With rotationsAmount 3 this reads "Rotate player around 3 times."
    std::string StepName() const override {
        return "Rotate player around " + std::to_string(rotationsAmount) + " times.";
    }
    int rotationsAmount = 0;

    DESCRIBED(RotateAroundPerformanceTestStepConfig)
};
struct SetGodModePerformanceTestStepConfig : AbstractPerformanceStepConfig {
    std::string StepName() const override { return state ? "Set god mode to: active" : "Set god mode to: disable"; }
    bool state = false;

    DESCRIBED(SetGodModePerformanceTestStepConfig)
};

struct PerformanceTestTemplate {
    std::string testName;  // also used as its id
    // Pointers to the base let different kinds of step share one list. Copying a template copies
    // only the pointers, so a change to a step shows in both copies.
    std::vector<std::shared_ptr<AbstractPerformanceStepConfig>> steps;

    DESCRIBED(PerformanceTestTemplate)
};

class IPerformanceTestTemplateStorage {
public:
    virtual ~IPerformanceTestTemplateStorage() = default;
    virtual std::vector<PerformanceTestTemplateId> IsSet() const = 0;  // all ids
    // Must be given an id whose text equals a testName exactly; the implementation throws for any
    // other.
    virtual const PerformanceTestTemplate& GetTemplate(const PerformanceTestTemplateId& templateId) const = 0;
};

struct PerformanceTestTemplateStorage : IPerformanceTestTemplateStorage {
    using Implemented = InterfaceList<IPerformanceTestTemplateStorage>;
    std::vector<PerformanceTestTemplateId> IsSet() const override;
    const PerformanceTestTemplate& GetTemplate(const PerformanceTestTemplateId& templateId) const override;

    // Searched from the front, so the order decides which of two tests with the same name is
    // found.
    std::vector<PerformanceTestTemplate> templates;

    DESCRIBED(PerformanceTestTemplateStorage)
};

}  // namespace game
