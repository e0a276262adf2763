#include "game/ui/map/MapTicking.h"

#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

BINDING(MapTickableController) { builder.BindInterfacesTo<MapTickableController>(); }
BINDING(MapPlayerIconController) { builder.BindInterfacesTo<MapPlayerIconController>(); }
BINDING(MapLineDrawer) { builder.BindInterfacesTo<MapLineDrawer>(); }

void MapTickableController::Initialize() {
    _minimapViewModel = _windowProvider->GetPopup<MinimapViewModel>(true);
    _gameMenuViewModel = _windowProvider->GetScreen<GameMenuViewModel>();
}

void MapTickableController::LateTick() {
    if (_minimapViewModel == nullptr) return;  // the game is still starting
    if (!_minimapViewModel->IsEnabled() && !_gameMenuViewModel->IsEnabled()) return;
    for (IMapTickable* tickable : _tickables) tickable->MapTick();
    if (_minimapViewModel->IsEnabled()) _minimapViewModel->Map->UpdateMap.Execute();
    if (_gameMenuViewModel->IsEnabled()) _gameMenuViewModel->Map->UpdateMap.Execute();
}

void MapPlayerIconController::Initialize() {
    _minimapViewModel = _windowProvider->GetPopup<MinimapViewModel>(true);
    _gameMenuViewModel = _windowProvider->GetScreen<GameMenuViewModel>();
}

void MapPlayerIconController::MapTick() {
    if (!_playerProvider->IsPlayerExist()) return;
    const IUnitBody& body = *_playerProvider->Player()->Body();
    for (MapViewModel* map : {_minimapViewModel->Map.get(), _gameMenuViewModel->Map.get()}) {
        map->PlayerPosition = body.Position();
        map->PlayerRotation = body.Transform()->Rotation();
    }
}

template <class Line> void MapLineDrawer::Kind<Line>::Draw(ReactiveCollection<std::shared_ptr<Line>>& onMap) {
    std::size_t count = 0;
    for (IMapLineStorage* storage : Storages) {
        for (const MapLine& line : storage->Lines()) {
            if (count == Active.size()) {
                if (Free.empty()) Free.push_back(MakeShared<Line>());
                Active.push_back(std::move(Free.back()));
                Free.pop_back();
                onMap.Add(Active.back());
            }
            Line& shown = *Active[count++];
            shown.StartPosition = line.StartPosition;
            shown.EndPosition = line.EndPosition;
            shown.Color = storage->Color();
        }
    }
    while (Active.size() > count) {
        onMap.Remove(Active.back());
        Free.push_back(std::move(Active.back()));
        Active.pop_back();
    }
}

void MapLineDrawer::MapTick() {
    _solid.Draw(_mapStorage->SolidLines());
    _dashed.Draw(_mapStorage->DashedLines());
}

}  // namespace game
