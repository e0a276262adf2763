#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/services/OutsideService.h"

namespace engine {

enum class AdFormat { Interstitial, Rewarded };

struct AdWaterfall;
struct AdError {
    std::string Code;  // name of its kind
    std::string Message;
    int NetworkCode = 0;
    std::string NetworkMessage;
    std::string LoadFailure;
    std::shared_ptr<const AdWaterfall> Waterfall;  // may be missing
};
/// The networks that were asked for an ad, and their answers.
struct AdWaterfall {
    struct Response {
        std::string LoadState;  // the state's name
        bool IsBidding = false;
        std::int64_t Latency = 0;  // ms
        std::optional<std::string> Network;
        std::optional<AdError> Error;
    };
    std::string Name, TestName;
    std::int64_t Latency = 0;  // ms
    std::vector<Response> Responses;
};
struct AdInfo {
    std::string Unit, Format, Network, NetworkPlacement, Placement, Creative, Buyer;
    double Revenue = 0;  // US dollars
    std::shared_ptr<const AdWaterfall> Waterfall;
};

/// Events for ads of one format; the first argument is always the ad unit's id.
struct AdNotifications {
    using Told = Event<const std::string&, const AdInfo&>;
    Told Loaded, Displayed, Clicked, Hidden, RevenuePaid;
    Event<const std::string&, const AdError&> LoadFailed;
    Event<const std::string&, const AdError&, const AdInfo&> DisplayFailed;
    Event<const std::string&, const std::string&, int, const AdInfo&> RewardReceived;  // the reward's name and amount
};

/// Shows ads from many networks. All notifications arrive on the main thread.
class AdNetwork : public OutsideService<AdNetwork> {
public:
    virtual void SetKey(const std::string& key) = 0;
    virtual void SetVerboseLogging(bool on) = 0;
    virtual void SetPartnerOptions(const std::vector<std::string>& options, int country, int state) = 0;
    virtual void Start() = 0;
    virtual bool IsStarted() const = 0;
    virtual void ShowDebugger() = 0;

    virtual void Load(AdFormat format, const std::string& unit) = 0;
    virtual bool IsReady(AdFormat format, const std::string& unit) const = 0;
    virtual void Show(AdFormat format, const std::string& unit, const std::optional<std::string>& placement) = 0;

    Event<bool>& OnStarted() { return _onStarted; }  // whether it succeeded
    AdNotifications& Of(AdFormat format) { return _notifications[static_cast<int>(format)]; }

    static Owned<AdNetwork> MakeEveryday();

private:
    Event<bool> _onStarted;
    AdNotifications _notifications[2];
};

}  // namespace engine
