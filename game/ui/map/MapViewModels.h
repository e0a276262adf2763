#pragma once
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Owned.h"
#include "engine/base/Quaternion.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"
#include "game/ui/map/MapConfig.h"
#include "game/ui/popups/dailyReward/DailyRewardViewModel.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

struct ProgressionProgressBarViewModel;

struct MapIconViewModel : ComponentViewModelBase {
    const MapIconConfig* Config = nullptr;
    ReactiveProperty<Vector3> WorldPosition;
    Quaternion Rotation{1, 0, 0, 0};
    ReactiveProperty<MapIconBehaviour> Behaviour;
    ReactiveProperty<bool> IsHide;
    ReactiveProperty<engine::Color> Color;
};
struct MapAreaViewModel : ComponentViewModelBase {
    Vector3 WorldPosition{0};
    engine::Sprite Sprite;
    engine::Color Color;
    float Radius = 0;  // m
    ReactiveProperty<bool> IsHide;
};
/// One straight piece of a route; x and z of the world.
struct NavigationDashedLineViewModel : ComponentViewModelBase {
    Vector2 StartPosition{0};
    Vector2 EndPosition{0};
    engine::Color Color;
};
struct NavigationSolidLineViewModel : ComponentViewModelBase {
    Vector2 StartPosition{0};
    Vector2 EndPosition{0};
    engine::Color Color;
};

struct MapViewModel : ComponentViewModelBase {
    ReactiveCollection<std::shared_ptr<MapIconViewModel>> Icons;
    ReactiveCollection<std::shared_ptr<MapAreaViewModel>> Areas;
    ReactiveCollection<std::shared_ptr<NavigationDashedLineViewModel>> DashedLines;
    ReactiveCollection<std::shared_ptr<NavigationSolidLineViewModel>> SolidLines;
    Vector2 MapOriginOffset{0};  // x and z of the world where the picture starts
    float WorldMapHeight = 0;    // metres covered by the whole picture
    Vector3 PlayerPosition{0};
    Quaternion PlayerRotation{1, 0, 0, 0};
    Quaternion CameraRotation{1, 0, 0, 0};
    float MapScale = 0;
    bool IsScaleIconSizes = false;  // the picture is scaled along with everything on it, instead of being made bigger
    ActionCommand UpdateMap;        // once per frame while visible
};

struct MinimapViewModel : PopupViewModelBase {
    ReactiveProperty<bool> IsMinimapInvisible;
    std::shared_ptr<MapViewModel> Map = MakeShared<MapViewModel>();
    ActionCommand OpenGameMenu;
    Ref<Transform> ViewRoot;  // set by the view
};
struct GameMenuViewModel : ScreenViewModelBase {
    std::shared_ptr<MapViewModel> Map = MakeShared<MapViewModel>();
    std::shared_ptr<MainScreenDailyRewardViewModel> DailyReward = MakeShared<MainScreenDailyRewardViewModel>();
    ReactiveCollection<std::shared_ptr<ProgressionProgressBarViewModel>> Districts;  // the respect earned in each
    ActionCommand OpenSettings;
    ActionCommand Quit;
    NotifyCommand<Vector3> TogglePlayerMarker;  // a place in the world
    ActionCommand OnMapDragged;
    ActionCommand OnMapZoomed;
    float ScrollSpeed = 0;
    float ZoomSpeed = 0;
};

}  // namespace game
