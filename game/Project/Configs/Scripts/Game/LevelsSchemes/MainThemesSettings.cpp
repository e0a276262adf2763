#include "game/Project/Configs/Scripts/Game/LevelsSchemes/MainThemesSettings.h"

namespace game {

DESCRIBE(MainThemesSettings, MainTheme, SwitchVolumeDuration, LobbyVolume, BattleVolume)

}  // namespace game
