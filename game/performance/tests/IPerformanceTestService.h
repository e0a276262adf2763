#pragma once
#include <memory>
#include <string>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/common/statistics/EventData.h"
#include "game/performance/tests/PerformanceTestTemplateId.h"

namespace game {
using namespace engine;

struct PerformanceTestTemplate;

struct PerformanceResult {
    std::string TestName;
    float AverageFPS = 0;
    float MinFPS = 0;
    float MaxFPS = 0;
    float Sfr = 0;  // percent of slow frames
    EventData ExtraInfo;

    std::string ToString() const;  // with colour tags: the better a figure, the greener
};
class IPerformanceTestScenario {
public:
    virtual ~IPerformanceTestScenario() = default;
    virtual Task<> PlayAsync(CancellationToken cancellationToken) = 0;
};
class IPerformanceTestFactory {
public:
    virtual ~IPerformanceTestFactory() = default;
    virtual std::shared_ptr<IPerformanceTestScenario> Build(const PerformanceTestTemplate& testTemplate) = 0;
};
class IPerformanceTestService {
public:
    virtual ~IPerformanceTestService() = default;
    virtual Task<PerformanceResult> PlayAsync(const PerformanceTestTemplate& testTemplate,
                                              CancellationToken cancellationToken) = 0;
    virtual Task<PerformanceResult> PlayAsync(PerformanceTestTemplateId templateId,
                                              CancellationToken cancellationToken) = 0;
};

}  // namespace game
