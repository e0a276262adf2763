#include "game/audio/MainThemesSettings.h"

namespace game {

DESCRIBE(MainThemesSettings, MainTheme, SwitchVolumeDuration, LobbyVolume, BattleVolume)

}  // namespace game
