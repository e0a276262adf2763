#pragma once
#include "engine/base/Delegate.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

/// Icons that fly between two places on the screen.
struct MoveResourcesConfig {
    Sprite resourceIcon;
    Ref<Transform> sourcePoint;
    Ref<Transform> targetPoint;
    int amount = 0;
};
struct MoveResourcePopupViewModel : PopupViewModelBase {
    /// The first delegate is called for each share that arrives, the second when all have; both may be empty.
    NotifyCommand<MoveResourcesConfig, Delegate<void(int)>, Delegate<void()>> MoveResources;
};
struct CashIncomeViewModel : PopupViewModelBase {
    int CashRewardAmount = 0;
    ReactiveProperty<Ref<Transform>> CashSpawnAnchor;  // set by the view
    ReactiveProperty<Ref<Transform>> PlayerHeadPosition;
    ActionCommand CollectReward;
    ActionCommand PlayCollectEffect;
    NotifyCommand<int> VisualizeCashIncome;
};

}  // namespace game
