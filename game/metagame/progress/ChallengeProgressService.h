/*
 * Declares the service for completed challenges; it keeps no progress of its own, so each call
 * works on what the state storage holds.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/progress/IChallengeProgressService.h"

namespace game {
using namespace engine;

class IContentService;
class IGameStateStorage;
class ITimeService;

class ChallengeProgressService final : public Implements<IChallengeProgressService> {
public:
    // The three objects are referred to, not owned.
    ChallengeProgressService(IGameStateStorage* gameStateStorage, IContentService* contentService,
                             ITimeService* timeService)
        : _gameStateStorage(*gameStateStorage), _contentService(*contentService), _timeService(*timeService) {}

    // The same challenge may be completed again: the reward is then applied once more.
    void CompleteMission(ChallengeId id, const std::vector<std::shared_ptr<IContent>>& reward) override;
    bool IsMissionCompleted(ChallengeId id) override;
    int GetCompletedChallengeAmount() override;
    void ResetAll() override;

private:
    IGameStateStorage& _gameStateStorage;
    IContentService& _contentService;
    ITimeService& _timeService;
};

}  // namespace game
