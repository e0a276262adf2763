/*
 * Writes analytics events and user properties as JSON lines to the service log instead of sending
 * them anywhere.
 */
#include "engine/services/ProductAnalytics.h"

#include "engine/services/ServiceLog.h"

namespace engine {
namespace {

class DesktopAnalytics final : public ProductAnalytics {
public:
    void Send(const std::string& event, const Parameters& parameters) override {
        JsonObject data;
        for (const auto& [name, value] : parameters) {
            // The visitor passes the held type itself on to Add, so each kind of Value needs an
            // Add that takes it.
            std::visit([&](const auto& held) { data.Add(name, held); }, value);
        }
        ServiceLog::Write("analytics", event, data);
    }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        ServiceLog::Write("analytics", "user property", JsonObject().Add(name, value));
    }
};

}  // namespace

Owned<ProductAnalytics> ProductAnalytics::MakeEveryday() { return MakeOwned<DesktopAnalytics>(); }

}  // namespace engine
