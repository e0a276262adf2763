/*
 * Describes what the game tells an attribution service and what it hears back. A caller adds its
 * listeners, calls Start with the options, and learns the installation's id from OnSessionStarted
 * or later from Id.
 */
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "engine/services/OutsideService.h"

namespace engine {

// The defaults suit a released game: production is on, and background sending, buffering, deferred
// links and the three Reads options must be asked for.
struct AttributionOptions {
    std::string AppToken;
    bool IsProduction = true;
    bool LogsErrorsOnly = true;
    bool SendsInBackground = false;
    bool BuffersEvents = false;
    bool OpensDeferredLinks = false;
    bool ReadsAdServices = false, ReadsAdvertisingIds = false, ReadsSearchAds = false;
};
struct AdRevenue {
    std::string Source;
    double Amount = 0;
    std::string Currency;
    std::string Network, Unit, Placement;
};

/// Finds out which advertisement brought a player.
class Attribution : public OutsideService<Attribution> {
public:
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    virtual void Start(const AttributionOptions& options) = 0;
    // Parameters is a list of pairs, not a map: it keeps the caller's order and can hold a name
    // twice.
    virtual void Send(const std::string& eventToken, const Parameters& parameters) = 0;
    virtual void Send(const AdRevenue& revenue) = 0;
    virtual void AddSessionParameter(const std::string& name, const std::string& value) = 0;
    virtual std::string Id() const = 0;  // of this installation; empty until known

    Event<const std::string&>& OnSessionStarted() { return _onSessionStarted; }                    // id
    Event<const std::string&, const std::string&>& OnSessionFailed() { return _onSessionFailed; }  // message, id

    static Owned<Attribution> MakeEveryday();

private:
    Event<const std::string&> _onSessionStarted;
    Event<const std::string&, const std::string&> _onSessionFailed;
};

}  // namespace engine
