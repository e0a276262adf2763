/*
 * Shows renderers only while their shader is active at the current quality level. Construct picks
 * the renderers below its object whose first material uses a shader named by some quality level,
 * then subscribes to settings updates. Each update compares those renderers with the active
 * shaders. The list of shader names is built once and shared by all instances.
 */
#include "game/performance/PerformanceDependantRenderer.h"

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/services/IPerformanceService.h"

namespace game {
namespace {

std::vector<std::string> s_dependantShaders;  // shared by all instances
bool s_isCollected = false;
// Resetting the flag is enough: the next call of GetDependantShaders clears the old names before
// it collects again.
const ResetHook s_reset{[] { s_isCollected = false; }};

}  // namespace

void PerformanceDependantRenderer::Construct(IPerformanceService* performanceService,
                                             IQualitySettingsConfiguration* qualityConfiguration) {
    AssertUtils::NotNull(performanceService, "performanceService");
    const auto& shaders =
        GetDependantShaders(AssertUtils::NotNull(qualityConfiguration, "qualitySettingsConfiguration"));
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>()) {
        // Only the first material decides. Renderers without one, or with a shader that no level
        // names, are left out and stay as they are.
        const Material* material = renderer->MaterialAt(0);
        if (material == nullptr || std::find(shaders.begin(), shaders.end(), material->Shader) == shaders.end())
            continue;
        _dependantRenderers.emplace_back(renderer);
    }
    _settingsUpdates =
        performanceService->OnSettingsUpdated().Subscribe({this, &PerformanceDependantRenderer::TrySetActiveShaders});
    // The subscription covers later changes; this call applies the settings already in force.
    if (!_dependantRenderers.empty()) TrySetActiveShaders(performanceService->CurrentPerformanceSettings());
}

void PerformanceDependantRenderer::TrySetActiveShaders(const PerformanceSettingsData& settings) {
    for (const Ref<Renderer>& renderer : _dependantRenderers) {
        if (renderer) renderer->SetEnabled(settings.ActiveShaders.contains(renderer->MaterialAt(0)->Shader));
    }
}

const std::vector<std::string>& PerformanceDependantRenderer::GetDependantShaders(
    IQualitySettingsConfiguration& qualityConfiguration) {
    // Sets the flag and returns its former value in one step, so only the first call after a reset
    // goes on to collect.
    if (std::exchange(s_isCollected, true)) return s_dependantShaders;
    s_dependantShaders.clear();
    for (QualityLevel level : {QualityLevel::ExtraLow, QualityLevel::Low, QualityLevel::Medium, QualityLevel::High}) {
        auto shaders = qualityConfiguration.GetPerformanceSettings(level).ActiveShaders;
        // A shader active at several levels is added several times, which does not matter for the
        // search in Construct.
        s_dependantShaders.insert(s_dependantShaders.end(), shaders.begin(), shaders.end());
    }
    return s_dependantShaders;
}

}  // namespace game
