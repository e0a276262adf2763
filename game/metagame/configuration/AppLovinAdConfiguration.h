#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/IAppLovinAdConfiguration.h"

namespace game {

class AppLovinAdConfiguration final : public Implements<IAppLovinAdConfiguration>, ConfigurationReader {
public:
    explicit AppLovinAdConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    const std::string& SdkKey() const override;
    const std::string& InterstitialAdUnitId() const override;
    const std::string& InterstitialFallbackAdUnitId() const override;
    const std::string& RewardedAdUnitId() const override;
    const std::string& RewardedFallbackAdUnitId() const override;
    bool IsVerboseLogging() const override;
};

}  // namespace game
