/*
 * Adds up completed activities across five progress services: mission chains, encounters,
 * outposts, challenges and free play events.
 */
#include "game/Velmora/Common/Metagame/Services/ActivityStatsProvider.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IChallengeProgressService.h"
#include "game/Velmora/Common/Metagame/Services/IEncounterProgressService.h"
#include "game/Velmora/Common/Metagame/Services/IFreePlayEventsProgressService.h"
#include "game/Velmora/Common/Metagame/Services/IMissionChainProgressService.h"
#include "game/Velmora/Common/Metagame/Services/IOutpostProgressService.h"

namespace game {

BINDING(ActivityStatsProvider) { builder.Bind<IActivityStatsProvider, ActivityStatsProvider>(); }

// Nothing is cached, so the sum follows the services at once: 3, 2, 1, 4 and 0 give 10.
// ChallengeProgressService contributes its running total, in which repeats count again.
int ActivityStatsProvider::GetCompletedActivityCount() {
    return _missionChains.GetCompletedMissionAmount() + _encounters.GetCompletedEncounterAmount() +
           _outposts.GetCompletedOutpostAmount() + _challenges.GetCompletedChallengeAmount() +
           _freePlayEvents.GetCompletedFreePlayEventsAmount();
}

}  // namespace game
