#include "engine/services/Attribution.h"

#include "engine/base/Guid.h"
#include "engine/base/JsonWriter.h"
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
        std::string members = "\"parameters\":{";
        for (const auto& [name, value] : parameters) {
            if (members.back() != '{') members += ",";
            members += JsonText(name) + ":" + JsonText(value);
        }
        ServiceLog::Write("attribution", eventToken, members + "}");
    }
    void Send(const AdRevenue& revenue) override {
        ServiceLog::Write("attribution", "ad revenue",
                          "\"amount\":" + JsonNumber(revenue.Amount) + ",\"currency\":" + JsonText(revenue.Currency) +
                              ",\"network\":" + JsonText(revenue.Network) + ",\"unit\":" + JsonText(revenue.Unit) +
                              ",\"placement\":" + JsonText(revenue.Placement));
    }
    void AddSessionParameter(const std::string& name, const std::string& value) override {
        ServiceLog::Write("attribution", "session parameter", JsonText(name) + ":" + JsonText(value));
    }
    std::string Id() const override { return _id; }

private:
    static constexpr const char* Key = "AttributionId";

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
