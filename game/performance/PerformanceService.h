#pragma once
#include <optional>

#include "engine/container/Implements.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"

namespace game {

class IGameFeaturesConfiguration;
class IQualityIndexService;
class IQualitySettingsConfiguration;
class IRemoteDataService;

/// Chooses the picture quality and applies it to the engine: nothing else writes these settings.
class PerformanceService final : public Implements<IPerformanceService> {
public:
    static float PerformanceScore();  // of this device

    PerformanceService(IQualitySettingsConfiguration* qualitySettingsConfiguration,
                       IQualityIndexService* qualityIndexService, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                       IRemoteDataService* remoteDataService);
    void Initialize() override;
    Event<const PerformanceSettingsData&>& OnSettingsUpdated() override { return _onSettingsUpdated; }
    int CurrentQualityIndex() const override;
    QualityLevel CurrentQualityLevel() const override;
    const PerformanceSettingsData& CurrentPerformanceSettings() const override { return _settings; }
    void SetIsBattleStarted(bool isStarted) override;
    void SetQualityLevel(QualityLevel qualityLevel) override;
    bool TryDowngrade() override;
    bool TryUpgrade() override;

    PerformanceSettingsData GetPerformanceSettings(int qualityIndex) const;
    void SetPerformanceSettings(const PerformanceSettingsData& settings);  // temporary: the chosen index stays

private:
    bool TryChangeQualityParameter(int nextIndex);
    int HighestIndexWithoutCard() const;
    void ApplyPerformanceSettings();
    void ApplyFrameRate();

    IQualitySettingsConfiguration& _qualitySettingsConfiguration;
    IQualityIndexService& _qualityIndexService;
    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
    IRemoteDataService& _remoteDataService;
    std::optional<int> _indexWithoutCard;  // not saved: the next start may have a graphics card
    bool _isBattleStarted = false;
    Event<const PerformanceSettingsData&> _onSettingsUpdated;
    PerformanceSettingsData _settings{{}};
};

}  // namespace game
