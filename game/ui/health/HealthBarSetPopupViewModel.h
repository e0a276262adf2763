#pragma once
#include <memory>
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace engine {
class Camera;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

struct HealthBarConfiguration;

struct HealthBarViewModel : ComponentViewModelBase {
    ReactiveProperty<float> NormalizedHealth;
    ReactiveProperty<bool> IsHealthBarVisible;
    ReactiveProperty<bool> IsInvisible;
    ReactiveProperty<Vector3> Position;  // in the world
    ReactiveProperty<const HealthBarConfiguration*> Configuration;
    NotifyCommand<Camera*> UpdatePosition;
    NotifyCommand<Vector3, Camera*> Init;
    ReactiveProperty<Ref<Transform>> PlayerTransform;
};
struct NicknameViewModel : ComponentViewModelBase {
    ReactiveProperty<bool> IsInvisible;
    ReactiveProperty<std::string> Nickname;
    NotifyCommand<Camera*> UpdatePosition;
    ReactiveProperty<Vector3> Position;  // in the world
    NotifyCommand<Vector3, Camera*> Init;
    ReactiveProperty<Ref<Transform>> PlayerTransform;
};
struct PlayerHealthBarViewModel : ComponentViewModelBase {
    ReactiveProperty<const HealthBarConfiguration*> Configuration;
    ReactiveProperty<float> Health;  // 0 to 1
    ReactiveProperty<Sprite> Portrait;
    ActionCommand ResetView;
};
struct HealthBarSetPopupViewModel : PopupViewModelBase {
    ReactiveProperty<bool> IsDanger;
    ReactiveProperty<bool> IsPlayerHealthBarInvisible;
    ReactiveCollection<std::shared_ptr<HealthBarViewModel>> Units;
    ReactiveCollection<std::shared_ptr<NicknameViewModel>> NicknameSet;
    std::shared_ptr<game::PlayerHealthBarViewModel> PlayerHealthBarViewModel =
        MakeShared<game::PlayerHealthBarViewModel>();
};

struct NumericHealthBarViewModel : ComponentViewModelBase {
    ReactiveProperty<float> MaxHealth;
    ReactiveProperty<float> Health;
    ReactiveProperty<Vector3> Position;      // in the world
    ReactiveProperty<float> DistanceToHide;  // m
    NotifyCommand<Camera*> UpdatePosition;
    ReactiveProperty<Ref<Transform>> PlayerTransform;
};
struct NumericHealthBarSetPopupViewModel : PopupViewModelBase {
    ReactiveCollection<std::shared_ptr<NumericHealthBarViewModel>> Units;
};

}  // namespace game
