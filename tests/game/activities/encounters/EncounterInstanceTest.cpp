#include <vector>

#include "game/activities/encounters/EncountersConfigurations.h"
#include "game/activities/encounters/IEncounterInstance.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct EncounterInstanceTest : WholeGameTest, Lifetime {};

TEST_F(EncounterInstanceTest, EndsOnlyOnce) {
    IObjectResolver& game = Query::Game();
    std::vector<EncounterAnalyticStatus> reports;
    const Subscription listening = game.Resolve<SignalBus>()->Listen<EncounterAnalyticSignal>(
        {this, [&](const EncounterAnalyticSignal& signal) { reports.push_back(signal.Status); }});
    const EncounterDatabaseEntry& muggers = game.Resolve<EncountersConfigurations>()->GetAllEncounters().front();
    const auto encounter = game.Resolve<IEncounterInstanceFactory>()->SpawnAsync(&muggers).Result();
    encounter->Complete();
    encounter->SetAnalyticStatus(EncounterAnalyticStatus::FailByDeath);  // he dies right after his victory
    EXPECT_EQ(encounter->Status(), EncounterStatus::Complete);
    EXPECT_EQ(reports, std::vector{EncounterAnalyticStatus::Complete});
    encounter->Clear(MissionClearReason::Complete).Forget();
}

}  // namespace
}  // namespace game
