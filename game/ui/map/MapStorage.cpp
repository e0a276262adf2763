#include "game/ui/map/MapStorage.h"

#include "game/common/Binding.h"
#include "game/ui/binding/IWindowProvider.h"

namespace game {

BINDING(MapStorage) { builder.BindInterfacesTo<MapStorage>(); }
BINDING(MapIconFactory) { builder.BindInterfacesTo<MapIconFactory>(); }

void MapStorage::Start() {
    SubscribeToEvents(*_windowProvider->GetPopup<MinimapViewModel>(true)->Map);
    SubscribeToEvents(*_windowProvider->GetScreen<GameMenuViewModel>()->Map);
}

void MapStorage::SubscribeToEvents(MapViewModel& map) {
    auto mirror = [this]<class Item>(ReactiveCollection<Item>& from, ReactiveCollection<Item>& to) {
        _disposables.Add(from.OnAdd().Subscribe({this, [&to](std::size_t, const Item& item) { to.Add(item); }}));
        _disposables.Add(from.OnRemove().Subscribe({this, [&to](std::size_t, const Item& item) { to.Remove(item); }}));
    };
    mirror(_icons, map.Icons);
    mirror(_areas, map.Areas);
    mirror(_dashedLines, map.DashedLines);
    mirror(_solidLines, map.SolidLines);
}

std::shared_ptr<MapIconViewModel> MapIconFactory::Create(Vector3 position, MapIconType iconType) {
    const MapIconConfig& config = _mapConfiguration->GetIconConfig(iconType);
    auto icon = MakeShared<MapIconViewModel>();
    icon->Config = &config;
    icon->WorldPosition.SetValue(position);
    icon->Color.SetValue(config.Color);
    icon->Behaviour.SetValue(config.Behaviour);
    _mapStorage->Icons().Add(icon);
    return icon;
}

std::shared_ptr<MapAreaViewModel> MapIconFactory::Create(Vector3 position, MapAreaType areaType, float radius) {
    const MapAreaConfig& config = _mapConfiguration->GetAreaConfig(areaType);
    auto area = MakeShared<MapAreaViewModel>();
    area->Radius = radius;
    area->Color = config.Color;
    area->Sprite = config.Icon;
    area->WorldPosition = position;
    _mapStorage->Areas().Add(area);
    return area;
}

}  // namespace game
