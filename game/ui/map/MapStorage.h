#pragma once
#include <memory>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/ui/map/IMapStorage.h"
#include "game/ui/map/MapViewModels.h"

namespace game {

struct IWindowProvider;

class MapLineStorage final : public Implements<IMapLineStorage> {
public:
    explicit MapLineStorage(engine::Color color) : _color(color) {}
    engine::Color Color() const override { return _color; }
    std::span<const MapLine> Lines() const override { return _lines; }
    void AddLine(MapLine line) override { _lines.push_back(line); }
    void AddLines(std::span<const MapLine> lines) override { _lines.insert(_lines.end(), lines.begin(), lines.end()); }
    void ClearLines() override { _lines.clear(); }

private:
    engine::Color _color;
    std::vector<MapLine> _lines;
};

/// Everything on the map, kept once for both the minimap and the full one.
class MapStorage final : public Implements<IMapStorage, IStartable, IDisposable> {
public:
    explicit MapStorage(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    ReactiveCollection<std::shared_ptr<MapIconViewModel>>& Icons() override { return _icons; }
    ReactiveCollection<std::shared_ptr<MapAreaViewModel>>& Areas() override { return _areas; }
    ReactiveCollection<std::shared_ptr<NavigationDashedLineViewModel>>& DashedLines() override { return _dashedLines; }
    ReactiveCollection<std::shared_ptr<NavigationSolidLineViewModel>>& SolidLines() override { return _solidLines; }
    void Start() override;
    void Dispose() override { _disposables.Clear(); }

private:
    void SubscribeToEvents(MapViewModel& map);

    IWindowProvider* _windowProvider;
    Subscriptions _disposables;
    ReactiveCollection<std::shared_ptr<MapIconViewModel>> _icons;
    ReactiveCollection<std::shared_ptr<MapAreaViewModel>> _areas;
    ReactiveCollection<std::shared_ptr<NavigationDashedLineViewModel>> _dashedLines;
    ReactiveCollection<std::shared_ptr<NavigationSolidLineViewModel>> _solidLines;
};

class MapIconFactory final : public Implements<IMapIconFactory, IMapAreaFactory> {
public:
    MapIconFactory(IMapStorage* mapStorage, IMapConfiguration* mapConfiguration)
        : _mapStorage(mapStorage), _mapConfiguration(mapConfiguration) {}
    std::shared_ptr<MapIconViewModel> Create(Vector3 position, MapIconType iconType) override;
    void Destroy(std::shared_ptr<MapIconViewModel> icon) override { _mapStorage->Icons().Remove(icon); }
    std::shared_ptr<MapAreaViewModel> Create(Vector3 position, MapAreaType areaType, float radius) override;
    void Destroy(std::shared_ptr<MapAreaViewModel> area) override { _mapStorage->Areas().Remove(area); }

private:
    IMapStorage* _mapStorage;
    IMapConfiguration* _mapConfiguration;
};

}  // namespace game
