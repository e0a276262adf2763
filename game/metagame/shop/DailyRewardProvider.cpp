#include "game/metagame/shop/DailyRewardProvider.h"

#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/storage/Preferences.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/state/OfferStates.h"

namespace game {

BINDING(DailyRewardProvider) { builder.Bind<IDailyRewardProvider, DailyRewardProvider>(); }

namespace {

constexpr const char* StorageKey = "DailyReward";

std::shared_ptr<DailyRewardState> Load() {
    auto state = std::make_shared<DailyRewardState>();
    std::optional<std::string> saved = Preferences::GetEncodedText(StorageKey);
    if (!saved) return state;
    try {
        TimerState timer;
        ReadJson(*saved, StorageKey, timer);
        if (timer.Duration >= TimeSpan{}) state->Timer = timer;
    } catch (const std::exception& error) {
        DevLogs::LogError(std::string("The daily reward starts again: ") + error.what());
    }
    return state;
}

}  // namespace

DailyRewardProvider::DailyRewardProvider(IDailyRewardConfiguration* dailyRewardConfiguration,
                                         IDateTimeProvider* dateTimeProvider)
    : _state(Load()), _dailyReward(_state, dailyRewardConfiguration, dateTimeProvider) {
    // The timer may have corrected a start in the future. Unless saved, the wait would restart with every launch.
    if (_dailyReward.DailyRewardTimer().IsStarted()) Save();
}

void DailyRewardProvider::Save() { Preferences::SetEncodedText(StorageKey, WriteJson(_state->Timer)); }

}  // namespace game
