/*
 * Joins the general progression configuration with the view information that is specific to
 * districts.
 */
#pragma once
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfigProvider.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfiguration.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/ProgressionConfiguration.h"

namespace game {

// ProgressionConfiguration is a public base here, so its public methods are also available on this
// class.
class DistrictProgressionConfiguration final : public Implements<IDistrictProgressionConfiguration>,
                                               public ProgressionConfiguration {
public:
    // The game config provider goes to the base, while the district provider is checked for null
    // before it is bound to the reference member.
    DistrictProgressionConfiguration(IGameConfigProvider* gameConfigProvider,
                                     IDistrictProgressionConfigProvider* districtProgressionConfigProvider)
        : ProgressionConfiguration(gameConfigProvider),
          _districtProgressionConfigProvider(
              AssertUtils::NotNull(districtProgressionConfigProvider, "districtProgressionConfigProvider")) {}

    const IDistrictProgressionViewInfo& GetViewInfo(DistrictId districtId) const override;

private:
    // Not owned: the provider has to outlive this object.
    IDistrictProgressionConfigProvider& _districtProgressionConfigProvider;
};

}  // namespace game
