/*
 * Declares the persistent health settings that are read from the game config. It adds no fields of
 * its own, so there is nothing here to refresh.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"

namespace game {

class PersistentHealthConfiguration final : public Implements<IPersistentHealthConfiguration>, ConfigurationReader {
public:
    explicit PersistentHealthConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    bool Enabled() const override;
    int HealthRestorePercent() const override;
};

}  // namespace game
