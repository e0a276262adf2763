#pragma once
#include <memory>
#include <span>

#include "engine/base/Color.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/Vector.h"
#include "game/ui/map/MapConfig.h"

namespace game {
using namespace engine;

struct MapAreaConfig;
struct MapAreaViewModel;
struct MapIconConfig;
struct MapIconViewModel;
struct NavigationDashedLineViewModel;
struct NavigationSolidLineViewModel;

/// A piece of a route on the map; x and z of the world.
struct MapLine {
    Vector2 StartPosition{0};
    Vector2 EndPosition{0};
};
class IMapLineStorage {
public:
    virtual ~IMapLineStorage() = default;
    virtual engine::Color Color() const = 0;
    virtual std::span<const MapLine> Lines() const = 0;
    virtual void AddLine(MapLine line) = 0;
    virtual void AddLines(std::span<const MapLine> lines) = 0;
    virtual void ClearLines() = 0;
};
class IMapLineDrawer {
public:
    virtual ~IMapLineDrawer() = default;
    virtual void AddDashedLineStorage(IMapLineStorage* storage) = 0;
    virtual void AddSolidLineStorage(IMapLineStorage* storage) = 0;
};
class IMapStorage {
public:
    virtual ~IMapStorage() = default;
    virtual ReactiveCollection<std::shared_ptr<MapIconViewModel>>& Icons() = 0;
    virtual ReactiveCollection<std::shared_ptr<MapAreaViewModel>>& Areas() = 0;
    virtual ReactiveCollection<std::shared_ptr<NavigationDashedLineViewModel>>& DashedLines() = 0;
    virtual ReactiveCollection<std::shared_ptr<NavigationSolidLineViewModel>>& SolidLines() = 0;
};
class IMapIconFactory {
public:
    virtual ~IMapIconFactory() = default;
    virtual std::shared_ptr<MapIconViewModel> Create(Vector3 position, MapIconType iconType) = 0;
    virtual void Destroy(std::shared_ptr<MapIconViewModel> icon) = 0;
};
class IMapAreaFactory {
public:
    virtual ~IMapAreaFactory() = default;
    virtual std::shared_ptr<MapAreaViewModel> Create(Vector3 position, MapAreaType areaType, float radius) = 0;
    virtual void Destroy(std::shared_ptr<MapAreaViewModel> area) = 0;
};
/// Called once per frame while a map is visible.
class IMapTickable {
public:
    virtual ~IMapTickable() = default;
    virtual void MapTick() = 0;
};
class IMapConfiguration {
public:
    virtual ~IMapConfiguration() = default;
    virtual Vector2 MapOriginOffset() const = 0;
    virtual float HalfMapHeight() const = 0;
    virtual float GameMenuMapScale() const = 0;
    virtual float DefaultMinimapScale() const = 0;
    virtual float InCarMinimapScale() const = 0;
    virtual float MapScaleChangeDuration() const = 0;
    virtual Color MissionMarkerPathColor() const = 0;
    virtual Color PlayerMarkerPathColor() const = 0;
    virtual float PlayerMarkerDeactivateDistance() const = 0;
    virtual const MapIconConfig& GetIconConfig(MapIconType type) const = 0;
    virtual const MapAreaConfig& GetAreaConfig(MapAreaType type) const = 0;
};

}  // namespace game
