#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/ui/map/IMapStorage.h"

namespace game {

class IConfigProviderService;

class MapConfiguration final : public Implements<IMapConfiguration> {
public:
    explicit MapConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    Vector2 MapOriginOffset() const override { return Config().MapOriginOffset; }
    float HalfMapHeight() const override { return Config().HalfMapHeight; }
    float GameMenuMapScale() const override { return Config().GameMenuMapScale; }
    float DefaultMinimapScale() const override { return Config().DefaultMinimapScale; }
    float InCarMinimapScale() const override { return Config().InCarMinimapScale; }
    float MapScaleChangeDuration() const override { return Config().MapScaleChangeDuration; }
    Color MissionMarkerPathColor() const override { return Config().MissionMarkerPathColor; }
    Color PlayerMarkerPathColor() const override { return Config().PlayerMarkerPathColor; }
    float PlayerMarkerDeactivateDistance() const override { return Config().PlayerMarkerDeactivateDistance; }
    /// Throws if that type has no configured look.
    const MapIconConfig& GetIconConfig(MapIconType type) const override;
    const MapAreaConfig& GetAreaConfig(MapAreaType type) const override;

private:
    const MapConfig& Config() const;

    IConfigProviderService* _configProviderService;
    mutable const MapConfig* _mapConfig = nullptr;
    mutable OrderedMap<MapIconType, const MapIconConfig*> _icons;
    mutable OrderedMap<MapAreaType, const MapAreaConfig*> _areaConfigSet;
};

}  // namespace game
