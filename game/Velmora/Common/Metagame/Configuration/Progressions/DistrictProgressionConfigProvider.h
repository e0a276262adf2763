/*
 * Declares the class that fetches district progression configs from the game config.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationReader.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfigProvider.h"

namespace game {

// Consumers depend on the interface alone; the config access inherited from ConfigurationReader is
// private to this class.
class DistrictProgressionConfigProvider final : public Implements<IDistrictProgressionConfigProvider>,
                                                ConfigurationReader {
public:
    explicit DistrictProgressionConfigProvider(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const DistrictProgressionConfig& Get(DistrictId districtId) const override;
};

}  // namespace game
