/*
 * Declares the reader that serves district data to the game through IDistrictConfiguration.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/districts/IDistrictConfiguration.h"

namespace game {

struct DistrictSetConfig;

// ConfigurationReader is a private base, so Config() is not offered to users of this class.
class DistrictConfiguration final : public Implements<IDistrictConfiguration>, ConfigurationReader {
public:
    explicit DistrictConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    const IDistrictInfo& GetDistrictInfo(DistrictId districtId) const override;
    std::vector<DistrictId> GetAllDistrictIds() const override;
    // Not part of the interface. The method hides the type of the same name, hence the game::
    // prefix.
    const game::DistrictSetConfig& DistrictSetConfig() const;
};

}  // namespace game
