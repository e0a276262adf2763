/*
 * Gives ad code its key, ad unit ids and log switch. The strings come back by reference, so an
 * implementation must store them, not build them per call.
 */
#pragma once
#include <string>

namespace game {

/// The game's account at the ad network.
class IAppLovinAdConfiguration {
public:
    virtual ~IAppLovinAdConfiguration() = default;
    virtual const std::string& SdkKey() const = 0;
    virtual const std::string& InterstitialAdUnitId() const = 0;
    virtual const std::string& InterstitialFallbackAdUnitId() const = 0;
    virtual const std::string& RewardedAdUnitId() const = 0;
    virtual const std::string& RewardedFallbackAdUnitId() const = 0;
    virtual bool IsVerboseLogging() const = 0;
};

}  // namespace game
