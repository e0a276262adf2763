#include "engine/services/ProductAnalytics.h"

#include "engine/base/JsonWriter.h"
#include "engine/services/ServiceLog.h"

namespace engine {
namespace {

std::string ToJson(const ProductAnalytics::Value& value) {
    if (auto* number = std::get_if<std::int64_t>(&value)) return std::to_string(*number);
    if (auto* number = std::get_if<double>(&value)) return JsonNumber(*number);
    return JsonText(std::get<std::string>(value));
}

class DesktopAnalytics final : public ProductAnalytics {
public:
    void Send(const std::string& event, const Parameters& parameters) override {
        std::string members = "\"parameters\":{";
        for (const auto& [name, value] : parameters) {
            if (members.back() != '{') members += ",";
            members += JsonText(name) + ":" + ToJson(value);
        }
        ServiceLog::Write("analytics", event, members + "}");
    }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        ServiceLog::Write("analytics", "user property", JsonText(name) + ":" + JsonText(value));
    }
};

}  // namespace

Owned<ProductAnalytics> ProductAnalytics::MakeEveryday() { return MakeOwned<DesktopAnalytics>(); }

}  // namespace engine
