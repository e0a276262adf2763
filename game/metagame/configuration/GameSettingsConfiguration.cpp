/*
 * Serves the GameSettings part of the game config. Besides the getters there is a setter that
 * changes the config object itself, so JoystickPosition() returns the new value for as long as
 * Config() gives the same object.
 */
#include "game/metagame/configuration/GameSettingsConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(GameSettingsConfiguration) { builder.BindInterfacesTo<GameSettingsConfiguration>(); }

float GameSettingsConfiguration::SlowMotionDuration() const { return Config().GameSettings.SlowMotionDuration; }
bool GameSettingsConfiguration::DisallowPlayOffline() const { return Config().GameSettings.DisallowPlayOffline; }
float GameSettingsConfiguration::OffInternetInterval() const { return Config().GameSettings.OffInternetInterval; }
Vector2 GameSettingsConfiguration::JoystickPosition() const { return Config().GameSettings.JoystickPosition; }
// Changes the object in memory: nothing here saves the position, and a config object that takes
// this one's place comes with its own. The value is stored as given, without a range check.
void GameSettingsConfiguration::SetJoystickPosition(Vector2 value) { Config().GameSettings.JoystickPosition = value; }
float GameSettingsConfiguration::PerformanceTrackingRestartPeriod() const {
    return Config().GameSettings.PerformanceTrackingRestartPeriod;
}
bool GameSettingsConfiguration::InGameEventTrackEnabled() const {
    return Config().GameSettings.InGameEventTrackEnabled;
}
float GameSettingsConfiguration::InGameEventTrackSendPeriod() const {
    return Config().GameSettings.InGameEventTrackSendPeriod;
}
float GameSettingsConfiguration::PerformanceTrackingPeriod() const {
    return Config().GameSettings.PerformanceTrackingPeriod;
}

}  // namespace game
