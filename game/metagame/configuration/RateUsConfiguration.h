/*
 * Answers IRateUsConfiguration from the game configuration. It doesn't remember when the prompt
 * was last shown, so keeping to the minimal time is up to the caller.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IRateUsConfiguration.h"

namespace game {

class RateUsConfiguration final : public Implements<IRateUsConfiguration>, ConfigurationReader {
public:
    explicit RateUsConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    bool ShouldShowAfterLevel(int level) const override;
    float MinimalTimeBetweenShows() const override;
};

}  // namespace game
