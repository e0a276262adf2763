#include "game/metagame/configuration/AppLovinAdConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(AppLovinAdConfiguration) { builder.BindInterfacesTo<AppLovinAdConfiguration>(); }

const std::string& AppLovinAdConfiguration::SdkKey() const { return Config().Ad.AppLovinAd.SdkKey; }
const std::string& AppLovinAdConfiguration::InterstitialAdUnitId() const {
    return Config().Ad.AppLovinAd.InterstitialAdUnitId;
}
const std::string& AppLovinAdConfiguration::InterstitialFallbackAdUnitId() const {
    return Config().Ad.AppLovinAd.InterstitialFallbackAdUnitId;
}
const std::string& AppLovinAdConfiguration::RewardedAdUnitId() const { return Config().Ad.AppLovinAd.RewardedAdUnitId; }
const std::string& AppLovinAdConfiguration::RewardedFallbackAdUnitId() const {
    return Config().Ad.AppLovinAd.RewardedFallbackAdUnitId;
}
bool AppLovinAdConfiguration::IsVerboseLogging() const { return Config().Ad.AppLovinAd.IsVerboseLogging; }

}  // namespace game
