/*
 * Binds a performance service fixed at high quality. The settings are read from the configuration
 * once, in the constructor, and requests to change the level are ignored. The update event is
 * therefore not raised, so listeners must read the current settings themselves.
 */
#include "engine/container/Implements.h"
#include "game/Features/Performance/IPerformanceService.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/IQualitySettingsConfiguration.h"

namespace game {
namespace {

/// The quality never changes.
class SteadyPerformance final : public Implements<IPerformanceService> {
public:
    // The configuration has to be ready when this is constructed, because the settings are not
    // read again in Initialize.
    explicit SteadyPerformance(IQualitySettingsConfiguration* configuration)
        : _settings(configuration->GetPerformanceSettings(QualityLevel::High)) {}
    void Initialize() override {}
    Event<const PerformanceSettingsData&>& OnSettingsUpdated() override { return _never; }
    int CurrentQualityIndex() const override { return 0; }
    QualityLevel CurrentQualityLevel() const override { return QualityLevel::High; }
    const PerformanceSettingsData& CurrentPerformanceSettings() const override { return _settings; }
    void SetIsBattleStarted(bool) override {}
    void SetQualityLevel(QualityLevel) override {}
    // False tells the caller that no step down was made; TryUpgrade answers the same way.
    bool TryDowngrade() override { return false; }
    bool TryUpgrade() override { return false; }

private:
    Event<const PerformanceSettingsData&> _never;
    // Held by value, so the reference given out stays valid as long as the service lives.
    PerformanceSettingsData _settings;
};

}  // namespace

STAND_IN(PerformanceService) { builder.BindInterfacesTo<SteadyPerformance>(); }

}  // namespace game
