/*
 * Declares a provider that combines five progress sources into one number.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IActivityStatsProvider.h"

namespace game {
using namespace engine;

class IChallengeProgressService;
class IEncounterProgressProvider;
class IFreePlayEventsProgressProvider;
class IMissionChainProgressService;
class IOutpostProgressService;

class ActivityStatsProvider final : public Implements<IActivityStatsProvider> {
public:
    // Stores references, so the five objects must not be null and must outlive the provider.
    ActivityStatsProvider(IMissionChainProgressService* missionChains, IEncounterProgressProvider* encounters,
                          IOutpostProgressService* outposts, IChallengeProgressService* challenges,
                          IFreePlayEventsProgressProvider* freePlayEvents)
        : _missionChains(*missionChains),
          _encounters(*encounters),
          _outposts(*outposts),
          _challenges(*challenges),
          _freePlayEvents(*freePlayEvents) {}
    int GetCompletedActivityCount() override;

private:
    IMissionChainProgressService& _missionChains;
    // The provider, not the encounter service: reading the count needs nothing that starts or
    // completes an encounter. The free play events below follow the same pattern.
    IEncounterProgressProvider& _encounters;
    IOutpostProgressService& _outposts;
    IChallengeProgressService& _challenges;
    IFreePlayEventsProgressProvider& _freePlayEvents;
};

}  // namespace game
