/*
 * Combines two parts into one service: the level, reward and counter calculations inherited from
 * ProgressionConfiguration, and a view lookup by district.
 */
#pragma once
#include "game/metagame/districts/IDistrictProgressionConfigProvider.h"
#include "game/metagame/districts/IDistrictProgressionConfiguration.h"
#include "game/metagame/districts/ProgressionConfiguration.h"

namespace game {

// The inherited calculations take the config as an argument, so callers first fetch the district's
// config and then pass it in.
class DistrictProgressionConfiguration final : public Implements<IDistrictProgressionConfiguration>,
                                               public ProgressionConfiguration {
public:
    DistrictProgressionConfiguration(IGameConfigProvider* gameConfigProvider,
                                     IDistrictProgressionConfigProvider* districtProgressionConfigProvider)
        : ProgressionConfiguration(gameConfigProvider),
          _districtProgressionConfigProvider(
              AssertUtils::NotNull(districtProgressionConfigProvider, "districtProgressionConfigProvider")) {}

    const IDistrictProgressionViewInfo& GetViewInfo(DistrictId districtId) const override;

private:
    // Not owned; it must outlive this object.
    IDistrictProgressionConfigProvider& _districtProgressionConfigProvider;
};

}  // namespace game
