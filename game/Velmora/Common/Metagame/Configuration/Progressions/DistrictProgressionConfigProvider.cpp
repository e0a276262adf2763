#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictProgressionConfigProvider.h"

#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

const DistrictProgressionConfig& DistrictProgressionConfigProvider::Get(DistrictId districtId) const {
    AssertUtils::NotEmpty(districtId, "districtId");
    return Config().GetDistrictProgressionConfig(districtId);
}

}  // namespace game
