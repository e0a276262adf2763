#pragma once
#include <memory>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/ui/map/IMapStorage.h"
#include "game/ui/map/MapViewModels.h"

// What the map does each frame while it is visible.

namespace game {

class IPlayerProvider;
struct IWindowProvider;

class MapTickableController final : public Implements<INeedInitialize, ILateTickable> {
public:
    MapTickableController(std::vector<IMapTickable*> tickables, IWindowProvider* windowProvider)
        : _tickables(std::move(tickables)), _windowProvider(windowProvider) {}
    void Initialize() override;
    void LateTick() override;

private:
    std::vector<IMapTickable*> _tickables;
    IWindowProvider* _windowProvider;
    MinimapViewModel* _minimapViewModel = nullptr;
    GameMenuViewModel* _gameMenuViewModel = nullptr;
};

class MapPlayerIconController final : public Implements<IMapTickable, INeedInitialize> {
public:
    MapPlayerIconController(IPlayerProvider* playerProvider, IWindowProvider* windowProvider)
        : _playerProvider(playerProvider), _windowProvider(windowProvider) {}
    void Initialize() override;
    void MapTick() override;

private:
    IPlayerProvider* _playerProvider;
    IWindowProvider* _windowProvider;
    MinimapViewModel* _minimapViewModel = nullptr;
    GameMenuViewModel* _gameMenuViewModel = nullptr;
};

/// Draws the routes; pieces no longer needed are kept for reuse.
class MapLineDrawer final : public Implements<IMapLineDrawer, IMapTickable> {
public:
    explicit MapLineDrawer(IMapStorage* mapStorage) : _mapStorage(mapStorage) {}
    void AddDashedLineStorage(IMapLineStorage* storage) override { _dashed.Storages.push_back(storage); }
    void AddSolidLineStorage(IMapLineStorage* storage) override { _solid.Storages.push_back(storage); }
    void MapTick() override;

private:
    template <class Line> struct Kind {
        std::vector<IMapLineStorage*> Storages;
        std::vector<std::shared_ptr<Line>> Active, Free;
        void Draw(ReactiveCollection<std::shared_ptr<Line>>& onMap);
    };
    IMapStorage* _mapStorage;
    Kind<NavigationSolidLineViewModel> _solid;
    Kind<NavigationDashedLineViewModel> _dashed;
};

}  // namespace game
