/*
 * Declares the provider through which other classes get a district's progression config without
 * reading the whole game configuration.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/districts/IDistrictProgressionConfigProvider.h"

namespace game {

class DistrictProgressionConfigProvider final : public Implements<IDistrictProgressionConfigProvider>,
                                                ConfigurationReader {
public:
    explicit DistrictProgressionConfigProvider(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    // The reference points to configuration data that the caller does not own and must not keep
    // beyond its lifetime.
    const DistrictProgressionConfig& Get(DistrictId districtId) const override;
};

}  // namespace game
