/*
 * Takes the place of an attribution service on the desktop: events, ad revenue and session
 * parameters go to the ServiceLog. Start ignores its options and, after a short wait, fetches the
 * installation's id, which Id returns from then on. Sending doesn't depend on Start.
 */
#include "engine/services/Attribution.h"

#include "engine/base/Guid.h"
#include "engine/loop/Task.h"
#include "engine/loop/Waits.h"
#include "engine/services/ServiceLog.h"
#include "engine/storage/Preferences.h"

namespace engine {
namespace {

class DesktopAttribution final : public Attribution {
public:
    void Start(const AttributionOptions&) override { StartLater().Forget(); }
    void Send(const std::string& eventToken, const Parameters& parameters) override {
        JsonObject data;
        for (const auto& [name, value] : parameters) data.Add(name, value);
        ServiceLog::Write("attribution", eventToken, data);
    }
    void Send(const AdRevenue& revenue) override {
        // The revenue's Source is left out of the entry.
        ServiceLog::Write("attribution", "ad revenue",
                          JsonObject()
                              .Add("amount", revenue.Amount)
                              .Add("currency", revenue.Currency)
                              .Add("network", revenue.Network)
                              .Add("unit", revenue.Unit)
                              .Add("placement", revenue.Placement));
    }
    void AddSessionParameter(const std::string& name, const std::string& value) override {
        ServiceLog::Write("attribution", "session parameter", JsonObject().Add(name, value));
    }
    std::string Id() const override { return _id; }

private:
    static constexpr const char* Key = "AttributionId";

    // The id is made once and kept in the preferences, so later runs report the same one. It is in
    // _id before OnSessionStarted fires, so listeners can also call Id. OnSessionFailed isn't
    // raised here.
    Task<> StartLater() {
        co_await RealSeconds{0.2f};
        if (auto kept = Preferences::GetEncodedText(Key)) {
            _id = *kept;
        } else {
            _id = Guid::New().ToText();
            Preferences::SetEncodedText(Key, _id);
        }
        OnSessionStarted()(_id);
    }
    std::string _id;
};

}  // namespace

Owned<Attribution> Attribution::MakeEveryday() { return MakeOwned<DesktopAttribution>(); }

}  // namespace engine
