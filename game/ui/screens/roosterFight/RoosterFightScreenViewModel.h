#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"
#include "engine/ui/Command.h"
#include "engine/ui/Sprite.h"
#include "game/ui/binding/ViewModels.h"

namespace game {
using namespace engine;

struct RoosterFightScreenViewModel : ScreenViewModelBase {
    ActionCommand HideExitButton;
    ActionCommand PlayCountdown;
    ReactiveProperty<float> AttackCooldown;  // 0 to 1, as the next
    ReactiveProperty<float> DodgeCooldown;
    ActionCommand StartFight;
    ActionCommand Setup;
    ReactiveProperty<int> PlayerHealth;
    ReactiveProperty<int> EnemyHealth;
    ReactiveProperty<std::string> PlayerName;  // a term, as the next
    ReactiveProperty<std::string> EnemyName;
    ReactiveProperty<Sprite> PlayerAvatar;
    ReactiveProperty<Sprite> EnemyAvatar;
    ReactiveProperty<bool> PlayerDebuff;
    ReactiveProperty<bool> EnemyDebuff;
};

}  // namespace game
