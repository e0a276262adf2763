#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct MainThemesSettings {
    std::string MainTheme;
    float SwitchVolumeDuration = 0;  // s
    float LobbyVolume = 0;           // 0 to 1
    float BattleVolume = 0;          // 0 to 1

    DESCRIBED(MainThemesSettings)
};

}  // namespace game
