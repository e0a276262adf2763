/*
 * Records completed challenges in the game state and applies their rewards. Completing one updates
 * a total count and a list with one entry per challenge, then saves. The queries read the same
 * state and change nothing.
 */
#include "game/metagame/progress/ChallengeProgressService.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(ChallengeProgressService) { builder.Bind<IChallengeProgressService, ChallengeProgressService>(); }

namespace {

std::shared_ptr<ChallengeProgressCompletionState> Find(const ChallengeProgressState& progress, ChallengeId id) {
    const auto& completed = progress.CompletedChallenges;
    auto found =
        std::find_if(completed.begin(), completed.end(), [&](const auto& it) { return it->ChallengeId == id; });
    return found == completed.end() ? nullptr : *found;
}

}  // namespace

void ChallengeProgressService::CompleteMission(ChallengeId id, const std::vector<std::shared_ptr<IContent>>& reward) {
    Game game(_gameStateStorage.Get());
    // Comes first, so that if it throws, the challenge is neither counted nor listed.
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteChallenge, ""});
    ChallengeProgressState& progress = game.State()->ChallengeProgress;
    // Counts completions, not challenges: starting from nothing, finishing A twice and B once
    // makes the count 3 and the list 2 entries long.
    ++progress.CompleteAmount;
    auto completion = Find(progress, id);
    if (completion == nullptr) {
        completion = std::make_shared<ChallengeProgressCompletionState>();
        completion->ChallengeId = id;
        progress.CompletedChallenges.push_back(completion);
    }
    // Set for a repeat too, so the entry keeps the time of the latest completion.
    completion->CompletionTime = _timeService.GlobalPlaytime();
    _gameStateStorage.Save();
}

bool ChallengeProgressService::IsMissionCompleted(ChallengeId id) {
    return Find(_gameStateStorage.Get()->ChallengeProgress, id) != nullptr;
}
int ChallengeProgressService::GetCompletedChallengeAmount() {
    return _gameStateStorage.Get()->ChallengeProgress.CompleteAmount;
}
void ChallengeProgressService::ResetAll() {
    // Replaces the whole record, so the count and the list start over together.
    _gameStateStorage.Get()->ChallengeProgress = {};
    _gameStateStorage.Save();
}

}  // namespace game
