/*
 * Supplies the values attached to analytics events and decides which product events are left out
 * for a player. DravikAnalyticProvider gathers its values anew from the sessions, the game state
 * and the config version on each call. ProductEventFilter combines two tiers of lists with the
 * device country and the player's sample. The two classes work independently of each other.
 */
#include <algorithm>
#include <cctype>

#include "engine/container/Implements.h"
#include "engine/program/Application.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/services/IInternalStatsProvider.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/IGameConfigVersionProvider.h"
#include "game/performance/IDeviceSettingsProvider.h"
#include "game/services/statistics/IAnalyticProvider.h"
#include "game/services/statistics/ISessionsDetector.h"
#include "game/services/statistics/IUserSampleProvider.h"
#include "game/services/statistics/PlaySessions.h"
#include "game/services/statistics/ProductEventFilterConfig.h"

namespace game {
namespace {

/// Values sent to the analytics service with each event.
class DravikAnalyticProvider final : public Implements<IAnalyticProvider> {
public:
    DravikAnalyticProvider(IGameConfigVersionProvider* gameConfigVersionProvider, IGameStateStorage* gameStateStorage,
                           IInternalStatsProvider* internalStatsProvider, ISessionsInfoProvider* sessionsInfoProvider)
        : _gameConfigVersionProvider(gameConfigVersionProvider),
          _gameStateStorage(gameStateStorage),
          _internalStatsProvider(internalStatsProvider),
          _sessionsInfoProvider(sessionsInfoProvider) {}

    std::int64_t TotalGameTime() const override { return _sessionsInfoProvider->TotalGameTime(); }
    EventData GetDefaultStatistic() const override {
        // Without a game state the figures taken from the game are sent as 0 and their sources are
        // not asked; OpenedSkillsAmount would dereference a state that isn't there.
        const bool hasGame = _gameStateStorage->IsStateExists();
        EventData data{{"session_count", PlaySessions::Count()},
                       {"session_isFirst", PlaySessions::IsFirst()},
                       {"Online", Application::HasNetwork()},
                       {"OpenedSkillsAmount", hasGame ? OpenedSkillsAmount() : 0},
                       {"InGameTime", TotalGameTime()}};
        // The key is absent for a config that isn't remote, so its presence alone tells the two
        // cases apart.
        if (_gameConfigVersionProvider->IsRemoteVersion()) {
            data["config_version"] = _gameConfigVersionProvider->GetVersion();
        }
        data["CumulativeIncome"] = hasGame ? _internalStatsProvider->CumulativeIncome() : 0;
        data["CumulativeExpense"] = hasGame ? _internalStatsProvider->CumulativeExpense() : 0;
        return data;
    }

private:
    // Needs an existing game state. The sum runs over all characters: 3 skills on one and 2 on
    // another give 5, and a skill that both have counts twice.
    int OpenedSkillsAmount() const {
        std::size_t amount = 0;
        for (const auto& character : _gameStateStorage->Get()->CharacterSet.Characters) {
            amount += character->Skills.size();
        }
        return static_cast<int>(amount);
    }

    IGameConfigVersionProvider* _gameConfigVersionProvider;
    IGameStateStorage* _gameStateStorage;
    IInternalStatsProvider* _internalStatsProvider;
    ISessionsInfoProvider* _sessionsInfoProvider;
};

/// Leaves out some players' events, by their country or their sample.
class ProductEventFilter final : public Implements<IProductEventFilter> {
public:
    ProductEventFilter(IUserSampleProvider* userSampleProvider, IDeviceSettingsProvider* deviceSettingsProvider,
                       IConfigProviderService* configProviderService)
        : _userSampleProvider(userSampleProvider),
          _deviceSettingsProvider(deviceSettingsProvider),
          _config(*configProviderService->Get<ProductEventFilterConfig>()) {}

    bool IsExcluded(const std::string& eventName) const override {
        // Tier 2 needs both the country and the event. Tier 3 needs the event plus either the
        // country or the sample: with event E and sample 3 listed there, a player of sample 3
        // loses E in any country.
        if (HasCountry(_config.Tier2) && HasEvent(_config.Tier2, eventName)) return true;
        if (!HasEvent(_config.Tier3, eventName)) return false;
        // A player without a sample is treated as sample 0, and so is left out if the list has 0.
        const std::vector<int>& samples = _config.Tier3.ExcludeUserSamples;
        return HasCountry(_config.Tier3) ||
               std::find(samples.begin(), samples.end(), _userSampleProvider->Get().Value.value_or(0)) != samples.end();
    }

private:
    // Ignores case, so "us" equals "US"; codes of different length don't match. The unsigned
    // parameters matter, since tolower is undefined for most negative values.
    static bool IsSameCode(std::string_view a, std::string_view b) {
        return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                          [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
    }
    // Tier 3 settings are passed here too, so both tiers compare countries alike.
    bool HasCountry(const Tier2EventFilterSettings& tier) const {
        const std::string& country = _deviceSettingsProvider->GetDeviceLocaleCountryCode();
        return std::any_of(tier.ExcludeCountries.begin(), tier.ExcludeCountries.end(),
                           [&](const std::string& code) { return IsSameCode(code, country); });
    }
    // Event names, unlike country codes, must match exactly, case included.
    static bool HasEvent(const Tier2EventFilterSettings& tier, const std::string& eventName) {
        return std::any_of(tier.excludedAnalyticEvents.begin(), tier.excludedAnalyticEvents.end(),
                           [&](const AnalyticEventId& id) { return id.Value() == eventName; });
    }

    IUserSampleProvider* _userSampleProvider;
    IDeviceSettingsProvider* _deviceSettingsProvider;
    // Fetched once in the constructor, so the config object must exist by then and outlive this
    // filter.
    const ProductEventFilterConfig& _config;
};

}  // namespace

BINDING(DravikAnalyticProvider) { builder.BindInterfacesTo<DravikAnalyticProvider>(); }
BINDING(ProductEventFilter) { builder.BindInterfacesTo<ProductEventFilter>(); }

}  // namespace game
