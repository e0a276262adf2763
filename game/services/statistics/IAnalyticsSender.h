#pragma once
#include <string>

#include "game/common/statistics/EventData.h"

namespace game {
using namespace engine;

/// Sends the game's events on, with the values common to all of them.
class IAnalyticsSender {
public:
    virtual ~IAnalyticsSender() = default;
    virtual void SendProductEvent(const std::string& eventName, EventData eventData) = 0;
    virtual void SendAnalyticsServiceEvent(const std::string& eventId, EventData args, bool withBaseData = true) = 0;
    virtual void SendControlGroup() = 0;
    /// Writes an event to the log if developers have switched that on.
    virtual void Echo(const char* prefix, const std::string& eventName, const EventData& parameters) const = 0;
    virtual int SessionPlaytime() const = 0;             // s, whatever the time scale
    virtual std::string SelectedActivityId() const = 0;  // empty: none
    virtual int FreePlayEventActivationId() const = 0;
};

}  // namespace game
