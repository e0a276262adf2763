/*
 * Turns game events into analytics records for Adjust and Firebase and echoes them to the
 * developer log. Initialize registers the object with the static Analytics, and Dispose takes it
 * out again. Product events pass a filter, get a snapshot of the game added and go to Adjust as an
 * event name and one JSON string. Firebase events keep their separate fields and, if the caller
 * asks for base data, take the default statistics instead of that snapshot. On both paths, values
 * gathered here win over the caller's values under the same key.
 */
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/city/companions/INightButterflyService.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/common/statistics/Analytics.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/progress/IActivitySelectionService.h"
#include "game/metagame/progress/IFreePlayEventsProgressService.h"
#include "game/metagame/progress/IPlayerTagsService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/IGameConfigVersionProvider.h"
#include "game/performance/IDeviceSettingsProvider.h"
#include "game/performance/PerformanceService.h"
#include "game/services/remote/FirebaseAnalyticService.h"
#include "game/services/statistics/AdjustAnalytics.h"
#include "game/services/statistics/EventJson.h"
#include "game/services/statistics/IAdjustEventsConfiguration.h"
#include "game/services/statistics/IAnalyticProvider.h"
#include "game/services/statistics/IAnalyticsSender.h"
#include "game/services/statistics/IUserSampleProvider.h"
#include "game/services/statistics/PlaySessions.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/sky/IWeatherSystem.h"

namespace game {
namespace {

/// Sends the game's analytics events, each with the player's position and condition.
class AnalyticsSender final : public Implements<IAnalyticsSender, IInitializable, IDisposable> {
public:
    AnalyticsSender(ICashViewService* cashViewService, IFirebaseAnalyticService* firebaseAnalyticService,
                    IAnalyticProvider* analyticProvider, IGameConfigVersionProvider* gameConfigVersionProvider,
                    IAdjustEventsConfiguration* adjustEventsConfiguration,
                    IAnalyticsCheatOptions* analyticsCheatOptions, IPlayerProvider* playerProvider,
                    IGameStateStorage* gameStateStorage, IPlayerTagsService* playerTagsService,
                    IProductEventFilter* productEventFilter, IUserSampleProvider* userSampleProvider,
                    IDeviceSettingsProvider* deviceSettingsProvider, ICrimeStarsSystem* crimeStarsSystem,
                    ITimeService* timeService, IPerformanceService* performanceService,
                    IActivitySelectionProvider* activitySelectionProvider, IWeatherSystem* weatherSystem,
                    IFreePlayEventsProgressService* freePlayEventsProgressService,
                    ISafeHouseStatusProvider* safeHouseStatusProvider, INightButterflyService* nightButterflyService)
        : _cashViewService(cashViewService),
          _firebaseAnalyticService(firebaseAnalyticService),
          _analyticProvider(analyticProvider),
          _gameConfigVersionProvider(gameConfigVersionProvider),
          _adjustEventsConfiguration(adjustEventsConfiguration),
          _analyticsCheatOptions(analyticsCheatOptions),
          _playerProvider(playerProvider),
          _gameStateStorage(gameStateStorage),
          _playerTagsService(playerTagsService),
          _productEventFilter(productEventFilter),
          _userSampleProvider(userSampleProvider),
          _deviceSettingsProvider(deviceSettingsProvider),
          _crimeStarsSystem(crimeStarsSystem),
          _timeService(timeService),
          _performanceService(performanceService),
          _activitySelectionProvider(activitySelectionProvider),
          _weatherSystem(weatherSystem),
          _freePlayEventsProgressService(freePlayEventsProgressService),
          _safeHouseStatusProvider(safeHouseStatusProvider),
          _nightButterflyService(nightButterflyService) {}

    // Analytics is handed a bare pointer to this object, so Dispose has to clear it before the
    // object goes away.
    void Initialize() override { Analytics::SetSender(this); }
    void Dispose() override { Analytics::SetSender(nullptr); }

    // Takes the event data by value, so the fields added here don't show up in the caller's own
    // copy. Sample and LocaleCountry replace any values the caller gave under those keys.
    void SendProductEvent(const std::string& eventName, EventData eventData) override {
        // An excluded event ends here, before any data is gathered, and isn't echoed either.
        if (_productEventFilter->IsExcluded(eventName)) return;
        // A user without a sample is sent as 0, so the receiver can't tell that case from a sample
        // that really is 0.
        eventData["Sample"] = _userSampleProvider->Get().Value.value_or(0);
        eventData["LocaleCountry"] = _deviceSettingsProvider->GetDeviceLocaleCountryCode();
        // The text is built once, after all fields are in place, and the same string goes to
        // Adjust and to the echo.
        const std::string data = ToJson(WithCommonData(eventData));
        AdjustAnalytics::TrackProductEvent({{"EventName", eventName}, {"EventData", data}});
        Echo("[AdjustProductEvent]", eventName, {{"EventName", eventName}, {"EventData", data}});
    }
    // With base data, the default statistics come first and args only fill the keys they lack.
    // Without it, args are sent just as they came.
    void SendAnalyticsServiceEvent(const std::string& eventId, EventData args, bool withBaseData) override {
        if (withBaseData) {
            EventData data = _analyticProvider->GetDefaultStatistic();
            AddMissing(data, args);
            // Set after the merge, so it replaces a PerformanceScore from either source. The score
            // is rounded down to a whole number: 57.8 is sent as 57.
            data["PerformanceScore"] = static_cast<int>(std::floor(PerformanceService::PerformanceScore()));
            args = std::move(data);
        }
        try {
            // The echo follows the send, so an event whose send throws shows up only as a warning.
            // A std::exception is stopped here and doesn't reach the game code that reported the
            // event.
            _firebaseAnalyticService->SendEvent(eventId, &args);
            Echo("[FirebaseEvent]", eventId, args);
        } catch (const std::exception& error) {
            Log::Warning("Firebase send event error");
            Log::Warning(error.what());
        }
    }
    void SendControlGroup() override {
        AdjustAnalytics::TrackEvent(_adjustEventsConfiguration->ControlGroupEventToken());
        // With no parameters, the echoed line is just "[AdjustEvent]: ControlGroup", without a
        // data part.
        Echo("[AdjustEvent]", "ControlGroup", {});
    }
    // Writes only if the info log is available and the cheat option is on. Both are checked first,
    // so that the JSON isn't built for nothing. An event Start with parameters and the prefix
    // [FirebaseEvent] reads "[FirebaseEvent]: Start, data = " followed by the JSON.
    void Echo(const char* prefix, const std::string& eventName, const EventData& parameters) const override {
        const auto info = DevLogs::Info();
        if (!info || !_analyticsCheatOptions->LogAnalyticsEvents()) return;
        info.Log(prefix + (": " + eventName) + (parameters.IsEmpty() ? "" : ", data = " + ToJson(parameters)));
    }
    int SessionPlaytime() const override { return _timeService->UnscaledSessionPlaytime(); }
    std::string SelectedActivityId() const override {
        const std::optional<ActivityData>& activity = _activitySelectionProvider->Activity();
        // An empty id stands for no selected activity.
        return activity ? activity->Id : "";
    }
    int FreePlayEventActivationId() const override {
        return _freePlayEventsProgressService->CurrentFreePlayEventActivationId();
    }

private:
    // Merges without overwriting, so the first argument has precedence. If data has Session = 5
    // and more has Session = 1 and Reward = 2, data ends up with Session = 5 and Reward = 2.
    static void AddMissing(EventData& data, const EventData& more) {
        for (const auto& [key, value] : more.Items()) {
            if (!data.Contains(key)) data[key] = value;
        }
    }
    // Wraps three coordinates as a nested set of fields, so that they can be one value of an
    // event. T is deduced from all three arguments, which must therefore have the same type;
    // Xyz(0, 0, 0) makes integers.
    template <class T> static EventValue Xyz(T x, T y, T z) {
        return std::make_shared<EventData>(EventData{{"X", x}, {"Y", y}, {"Z", z}});
    }
    static EventValue Xyz(Vector3 v) { return Xyz(v.x, v.y, v.z); }

    // Builds a new set from the current state of the game and leaves the event's own data
    // unchanged. It also works before a player, a game state or a main camera exists: the fields
    // that depend on them then get zeros or an empty list, so the keys are the same in either
    // case.
    EventData WithCommonData(const EventData& eventData) const {
        IUnit* player = _playerProvider->IsPlayerExist() ? _playerProvider->Player() : nullptr;
        const bool hasGame = _gameStateStorage->IsStateExists();
        const Camera* camera = Camera::Main();
        // Each conditional evaluates only the branch it takes, so the player, the saved state and
        // the cash are not touched while they are missing. The weather, crime, quality and safe
        // house services have no such guard and must be ready before the first product event.
        EventData data{{"IsOnline", Application::HasNetwork()},
                       {"Session", PlaySessions::Count()},
                       {"BodyPosition", player == nullptr ? Xyz(0, 0, 0) : Xyz(player->Body()->Position())},
                       {"CityCash", hasGame ? _cashViewService->Cash().Value() : 0},
                       {"SafeCash", hasGame ? _cashViewService->SafeCash().Value() : 0},
                       {"Tags", hasGame ? _playerTagsService->GetAllActiveTags() : std::vector<std::string>{}},
                       {"MissionCompleted", hasGame ? _gameStateStorage->Get()->EncounterProgress.CompleteAmount : 0},
                       {"CameraForward", Xyz(camera == nullptr ? Vector3{0} : camera->GetTransform().Forward())},
                       {"Health", player == nullptr ? 0.0f : static_cast<float>(player->State()->Health().Value())},
                       {"PoliceStars", ToText(_crimeStarsSystem->CurrentStarsAmount().Value())},
                       {"CrimeValue", ToText(_crimeStarsSystem->TotalCrimeAmount().Value())},
                       {"QualityIndex", _performanceService->CurrentQualityIndex()},
                       {"Weather", NameOf(_weatherSystem->CurrentWeather().Value())},
                       {"Location", _safeHouseStatusProvider->IsInSafeHouse().Value() ? "SafeHouse" : "City"},
                       {"Butterflies", _nightButterflyService->HiredAmount().Value()},
                       {"InGameTime", _analyticProvider->TotalGameTime()}};
        // The group is sent only when the configuration is a remote one; otherwise the key is left
        // out, unless the event brings its own.
        if (_gameConfigVersionProvider->IsRemoteVersion()) {
            data["TestGroup"] = _gameConfigVersionProvider->GetVersion();
        }
        // Has to come after the common fields are set, since this order gives them precedence: an
        // event's own Health would be dropped here, while Sample and LocaleCountry pass through.
        AddMissing(data, eventData);
        return data;
    }
    // None of these services is owned or checked for null here, so they must be valid and outlive
    // the sender.
    ICashViewService* _cashViewService;
    IFirebaseAnalyticService* _firebaseAnalyticService;
    IAnalyticProvider* _analyticProvider;
    IGameConfigVersionProvider* _gameConfigVersionProvider;
    IAdjustEventsConfiguration* _adjustEventsConfiguration;
    IAnalyticsCheatOptions* _analyticsCheatOptions;
    IPlayerProvider* _playerProvider;
    IGameStateStorage* _gameStateStorage;
    IPlayerTagsService* _playerTagsService;
    IProductEventFilter* _productEventFilter;
    IUserSampleProvider* _userSampleProvider;
    IDeviceSettingsProvider* _deviceSettingsProvider;
    ICrimeStarsSystem* _crimeStarsSystem;
    ITimeService* _timeService;
    IPerformanceService* _performanceService;
    IActivitySelectionProvider* _activitySelectionProvider;
    IWeatherSystem* _weatherSystem;
    IFreePlayEventsProgressService* _freePlayEventsProgressService;
    ISafeHouseStatusProvider* _safeHouseStatusProvider;
    INightButterflyService* _nightButterflyService;
};

}  // namespace

// The class is local to this file, so other code gets it through its interfaces or through
// Analytics.
BINDING(Analytics) { builder.BindInterfacesTo<AnalyticsSender>(); }

}  // namespace game
