/*
 * Turns the game's event data into Firebase parameters and sends them. SendEvent first asks the
 * app service whether Firebase is available, then converts the values one by one and hands over
 * the whole list. Errors are logged and go no further, so statistics can't break the play that
 * caused the event.
 */
#include "game/services/remote/FirebaseAnalyticService.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/services/ProductAnalytics.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/services/remote/FirebaseAppService.h"

namespace game {

BINDING(FirebaseAnalyticService) { builder.Bind<IFirebaseAnalyticService, FirebaseAnalyticService>(); }

namespace {

/// Numbers stay numbers; everything else is sent as its text.
ProductAnalytics::Value ToParameter(const EventValue& value) {
    // One overload per kind of value. Without the one for bool, true would turn into the number 1
    // instead of its text.
    struct Converter {
        ProductAnalytics::Value operator()(std::monostate) const { return std::string(); }
        ProductAnalytics::Value operator()(bool on) const { return ToText(on); }
        ProductAnalytics::Value operator()(int number) const { return std::int64_t{number}; }
        ProductAnalytics::Value operator()(std::int64_t number) const { return number; }
        ProductAnalytics::Value operator()(float number) const { return double{number}; }
        ProductAnalytics::Value operator()(double number) const { return number; }
        ProductAnalytics::Value operator()(const std::string& text) const { return text; }
        ProductAnalytics::Value operator()(const std::vector<std::string>& texts) const {
            std::string all;
            // The comma is added only once there is text before it, so "a" and "b" give "a,b" with
            // none in front.
            for (const std::string& text : texts) all += (all.empty() ? "" : ",") + text;
            return all;
        }
        ProductAnalytics::Value operator()(const std::shared_ptr<EventData>&) const { return Refuse(); }
        ProductAnalytics::Value operator()(const std::shared_ptr<EventList>&) const { return Refuse(); }
        // Nested data has no flat form here. The error ends the conversion, so SendEvent logs it
        // and the whole event is dropped, not just this value.
        [[noreturn]] static ProductAnalytics::Value Refuse() {
            throw InvalidOperationError("An event's parameter can't have parameters of its own");
        }
    };
    return std::visit(Converter{}, value.Value);
}

}  // namespace

FirebaseAnalyticService::FirebaseAnalyticService(IFirebaseAppService* firebaseAppService)
    : _firebaseAppService(AssertUtils::NotNull(firebaseAppService, "firebaseAppService")) {}

bool FirebaseAnalyticService::IsInitialized() const { return _firebaseAppService.IsInitialized(); }

void FirebaseAnalyticService::SendEvent(const std::string& eventId, const EventData* args) {
    // Events sent before Firebase is available are dropped, not kept for later.
    if (!IsInitialized()) return;
    try {
        ProductAnalytics::Parameters parameters;
        // Null stands for an event without parameters, which is still sent.
        if (args != nullptr) {
            for (const auto& [name, value] : args->Items()) parameters.emplace_back(name, ToParameter(value));
        }
        ProductAnalytics::Current().Send(eventId, parameters);
    } catch (...) {
        Log::Error("Firebase send event error");
        Log::Exception(std::current_exception());
    }
}

}  // namespace game
