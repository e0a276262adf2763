/*
 * Declares the implementation of the game settings interface, which reaches the config through a
 * private ConfigurationReader base.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"

namespace game {

class GameSettingsConfiguration final : public Implements<IGameSettingsConfiguration>, ConfigurationReader {
public:
    explicit GameSettingsConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    float SlowMotionDuration() const override;
    bool DisallowPlayOffline() const override;
    float OffInternetInterval() const override;
    Vector2 JoystickPosition() const override;
    // Not const, unlike the getters, so a caller needs a non-const pointer or reference. The
    // position goes to the config, not to a field here.
    void SetJoystickPosition(Vector2 value) override;
    float PerformanceTrackingRestartPeriod() const override;
    bool InGameEventTrackEnabled() const override;
    float InGameEventTrackSendPeriod() const override;
    float PerformanceTrackingPeriod() const override;
};

}  // namespace game
