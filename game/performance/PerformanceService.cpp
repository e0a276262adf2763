#include "game/performance/PerformanceService.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "engine/program/Application.h"
#include "engine/program/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"
#include "engine/render/DrawingPresets.h"
#include "engine/render/LodGroup.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/services/IQualityIndexService.h"
#include "game/metagame/storage/IRemoteDataService.h"

namespace game {

BINDING(PerformanceService) { builder.BindInterfacesTo<PerformanceService>(); }

float PerformanceService::PerformanceScore() {
    static const float score = [] {
        constexpr float ShaderLevel = 50;  // the minimum needed for drawing
        const float gigahertz =
            Device::ProcessorMegahertz() >= 1 ? static_cast<float>(Device::ProcessorMegahertz()) / 1000 : 1;
        const float memory = static_cast<float>(std::max(Device::InMegabytes(Device::Memory()), 0)) / 1000;
        const float graphicsMemory = memory / 4;  // an estimate, assuming shared memory: systems don't report it
        const float pixels = static_cast<float>(Screen::Width() * Screen::Height());
        const float power = graphicsMemory * ShaderLevel * static_cast<float>(Device::Processors()) * gigahertz;
        return power * memory / (pixels * 0.00006f);
    }();
    return score;
}

PerformanceService::PerformanceService(IQualitySettingsConfiguration* qualitySettingsConfiguration,
                                       IQualityIndexService* qualityIndexService,
                                       IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                       IRemoteDataService* remoteDataService)
    : _qualitySettingsConfiguration(*qualitySettingsConfiguration),
      _qualityIndexService(*qualityIndexService),
      _gameFeaturesConfiguration(*gameFeaturesConfiguration),
      _remoteDataService(*remoteDataService) {}

void PerformanceService::Initialize() { SetPerformanceSettings(GetPerformanceSettings(CurrentQualityIndex())); }

int PerformanceService::CurrentQualityIndex() const {
    if (!_remoteDataService.IsInitialized()) return 0;
    if (_gameFeaturesConfiguration.ForceSetQuality()) {
        return _qualitySettingsConfiguration.ConvertToQualityIndex(_gameFeaturesConfiguration.ForcedQualityLevel());
    }
    const int saved = _qualityIndexService.GetQualityIndex(PerformanceScore(), Device::InMegabytes(Device::Memory()));
    if (!Drawing::IsQuick()) return saved;
    return _indexWithoutCard.value_or(std::min(saved, HighestIndexWithoutCard()));
}
int PerformanceService::HighestIndexWithoutCard() const {
    return _qualitySettingsConfiguration.ConvertToQualityIndex(
        _qualitySettingsConfiguration.QualityLevelWithoutGraphicsCard());
}
QualityLevel PerformanceService::CurrentQualityLevel() const {
    return _qualitySettingsConfiguration.GetQuality(CurrentQualityIndex());
}

PerformanceSettingsData PerformanceService::GetPerformanceSettings(int qualityIndex) const {
    const auto [level, parameters] = _qualitySettingsConfiguration.ConvertToQuality(qualityIndex);
    return _qualitySettingsConfiguration.GetPerformanceSettings(level, parameters);
}
void PerformanceService::SetPerformanceSettings(const PerformanceSettingsData& settings) {
    _settings = settings;
    ApplyPerformanceSettings();
}

void PerformanceService::SetIsBattleStarted(bool isStarted) {
    _isBattleStarted = isStarted;
    ApplyFrameRate();
}

void PerformanceService::SetQualityLevel(QualityLevel qualityLevel) {
    const int index = _qualitySettingsConfiguration.ConvertToQualityIndex(qualityLevel);
    _qualityIndexService.SetQualityIndex(index);
    _indexWithoutCard = index;
    SetPerformanceSettings(GetPerformanceSettings(index));
}

bool PerformanceService::TryDowngrade() {
    const bool isChanged = TryChangeQualityParameter(CurrentQualityIndex() - 1);
    if (isChanged) Analytics::SendQualityDowngraded();
    return isChanged;
}
bool PerformanceService::TryUpgrade() {
    const bool isChanged = TryChangeQualityParameter(CurrentQualityIndex() + 1);
    if (isChanged) Analytics::SendQualityUpgraded();
    return isChanged;
}
bool PerformanceService::TryChangeQualityParameter(int nextIndex) {
    const int lowest = std::max(_qualityIndexService.MinQualityIndex(), 0);
    if (nextIndex < lowest || nextIndex > _qualityIndexService.MaxQualityIndex()) return false;
    if (Drawing::IsQuick()) {
        if (nextIndex > HighestIndexWithoutCard()) return false;
        _indexWithoutCard = nextIndex;
    } else {
        _qualityIndexService.SetQualityIndex(nextIndex);
    }
    SetPerformanceSettings(GetPerformanceSettings(CurrentQualityIndex()));  // a forced level still wins
    return true;
}

void PerformanceService::ApplyFrameRate() {
    const Framerate wanted = _isBattleStarted ? _settings.BattleFramerate : _settings.UIFramerate;
    const int rate =
        _gameFeaturesConfiguration.IsFpsLimited() ? _gameFeaturesConfiguration.FpsLimit() : static_cast<int>(wanted);
    if (Application::TargetFrameRate() != rate) Application::SetTargetFrameRate(rate);
}

void PerformanceService::ApplyPerformanceSettings() {
    if (DrawingPresets::Current() != _settings.EngineQualityLevel) DrawingPresets::Choose(_settings.EngineQualityLevel);
    ApplyFrameRate();
    // Only the 3D picture gets coarser: the windows stay sharp and the screen keeps its mode.
    if (_settings.ResolutionScale > 0) Drawing::GetSettings().Scale = _settings.ResolutionScale;
    LodGroup::SetBias(_settings.LodBias);
    const int firstLevel = _gameFeaturesConfiguration.MaxLODLevel();
    LodGroup::SetFirstLevel(firstLevel >= 0 ? firstLevel : _settings.MaxLodLevel);
    float step = _settings.FixedTimestep;
    const int limit = _gameFeaturesConfiguration.FpsLimit();
    if (_gameFeaturesConfiguration.IsFpsLimited() && limit > 0) step = std::min(step, 1 / static_cast<float>(limit));
    if (step > 0) Clock::SetFixedStep(step);
    Drawing::GetSettings().TextureLimit = _settings.TextureQuality;
    _onSettingsUpdated(_settings);
}

}  // namespace game
