/*
 * Adds up the completed missions, encounters, outposts, challenges and free play events, asking
 * each source anew on every call and keeping no total.
 */
#include "game/metagame/progress/ActivityStatsProvider.h"

#include "game/common/Binding.h"
#include "game/metagame/progress/IChallengeProgressService.h"
#include "game/metagame/progress/IEncounterProgressService.h"
#include "game/metagame/progress/IFreePlayEventsProgressService.h"
#include "game/metagame/progress/IMissionChainProgressService.h"
#include "game/metagame/progress/IOutpostProgressService.h"

namespace game {

BINDING(ActivityStatsProvider) { builder.Bind<IActivityStatsProvider, ActivityStatsProvider>(); }

int ActivityStatsProvider::GetCompletedActivityCount() {
    // Counts of 4, 2, 1, 3 and 5 give 15. A challenge completed twice counts twice, since its
    // service counts completions.
    return _missionChains.GetCompletedMissionAmount() + _encounters.GetCompletedEncounterAmount() +
           _outposts.GetCompletedOutpostAmount() + _challenges.GetCompletedChallengeAmount() +
           _freePlayEvents.GetCompletedFreePlayEventsAmount();
}

}  // namespace game
