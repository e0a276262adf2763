/*
 * Implements the lookup of performance tests by name and the label of the delay step, and names
 * the described fields of each configuration. IsSet hands out ids made from the test names, and
 * GetTemplate takes such an id back to its template.
 */
#include "game/performance/tests/PerformanceTestTemplateStorage.h"

#include <cstdio>

#include "engine/base/Errors.h"

namespace game {

DESCRIBE(AbstractPerformanceStepConfig)
DESCRIBE(DelayPerformanceStepConfig, delay)
DESCRIBE(MoveToPositionPerformanceTestStepConfig, position, speed, teleport)
DESCRIBE(RotateAroundPerformanceTestStepConfig, rotationsAmount)
DESCRIBE(SetGodModePerformanceTestStepConfig, state)
DESCRIBE(PerformanceTestTemplate, testName, steps)
DESCRIBE(PerformanceTestTemplateStorage, templates)

std::string DelayPerformanceStepConfig::StepName() const {
    char text[48];
    // %g drops trailing zeros: 1.5 gives "Wait 1.5sec." and 2 gives "Wait 2sec."
    std::snprintf(text, sizeof(text), "Wait %gsec.", static_cast<double>(delay));
    return text;
}

std::vector<PerformanceTestTemplateId> PerformanceTestTemplateStorage::IsSet() const {
    std::vector<PerformanceTestTemplateId> ids;
    // One id per template, in stored order; tests with equal names yield equal ids.
    for (const PerformanceTestTemplate& test : templates) ids.emplace_back(test.testName);
    return ids;
}

const PerformanceTestTemplate& PerformanceTestTemplateStorage::GetTemplate(
    const PerformanceTestTemplateId& templateId) const {
    for (const PerformanceTestTemplate& test : templates) {
        // The first match wins, so a later test with the same name can't be reached. The reference
        // points into templates and is invalid once that vector reallocates.
        if (templateId.Value() == test.testName) return test;
    }
    throw InvalidOperationError("There is no such performance test");
}

}  // namespace game
