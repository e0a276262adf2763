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
    ReactiveProperty<float> AttackCooldown;  // 0 to 1
    ReactiveProperty<float> DodgeCooldown;   // 0 to 1
    ActionCommand StartFight;
    ActionCommand Setup;
    ReactiveProperty<int> PlayerHealth;
    ReactiveProperty<int> EnemyHealth;
    ReactiveProperty<std::string> PlayerName;  // a term
    ReactiveProperty<std::string> EnemyName;   // a term
    ReactiveProperty<Sprite> PlayerAvatar;
    ReactiveProperty<Sprite> EnemyAvatar;
    ReactiveProperty<bool> PlayerDebuff;
    ReactiveProperty<bool> EnemyDebuff;
};

}  // namespace game
