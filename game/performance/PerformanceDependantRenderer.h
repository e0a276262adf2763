#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {
using namespace engine;

class IPerformanceService;
class IQualitySettingsConfiguration;
struct PerformanceSettingsData;

/// Some shaders belong to certain quality levels: their renderers are only shown at those levels.
class PerformanceDependantRenderer : public Component {
public:
    static constexpr bool Injected = false;
    void Construct(IPerformanceService* performanceService, IQualitySettingsConfiguration* qualityConfiguration);

private:
    void TrySetActiveShaders(const PerformanceSettingsData& settings);
    static const std::vector<std::string>& GetDependantShaders(IQualitySettingsConfiguration& qualityConfiguration);

    Subscription _settingsUpdates;
    std::vector<Ref<Renderer>> _dependantRenderers;
};

}  // namespace game
