/*
 * Records completed challenges in the game state and grants their rewards. The total counts every
 * completion, while the list holds one entry per challenge with its latest completion time.
 * Methods that change progress save the state before returning.
 */
#include "game/Velmora/Common/Metagame/Services/ChallengeProgressService.h"

#include <algorithm>

#include "game/Features/ResourceFlow/ResourceFlowEvent.h"
#include "game/GameServices/TimeServices/ITimeService.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Entities/Game.h"
#include "game/Velmora/Common/Metagame/Services/IContentService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"

namespace game {

BINDING(ChallengeProgressService) { builder.Bind<IChallengeProgressService, ChallengeProgressService>(); }

namespace {

// Returns the stored entry itself, so a change made through the pointer reaches the state; null
// means not completed.
std::shared_ptr<ChallengeProgressCompletionState> Find(const ChallengeProgressState& progress, ChallengeId id) {
    const auto& completed = progress.CompletedChallenges;
    auto found =
        std::find_if(completed.begin(), completed.end(), [&](const auto& it) { return it->ChallengeId == id; });
    return found == completed.end() ? nullptr : *found;
}

}  // namespace

void ChallengeProgressService::CompleteMission(ChallengeId id, const std::vector<std::shared_ptr<IContent>>& reward) {
    Game game(_gameStateStorage.Get());
    // The reward comes first: if this throws, progress stays unchanged and nothing is saved here.
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteChallenge, ""});
    ChallengeProgressState& progress = game.State()->ChallengeProgress;
    ++progress.CompleteAmount;
    auto completion = Find(progress, id);
    // Completing one challenge twice raises CompleteAmount to 2 but leaves a single entry.
    if (completion == nullptr) {
        completion = std::make_shared<ChallengeProgressCompletionState>();
        completion->ChallengeId = id;
        progress.CompletedChallenges.push_back(completion);
    }
    completion->CompletionTime = _timeService.GlobalPlaytime();
    _gameStateStorage.Save();
}

bool ChallengeProgressService::IsMissionCompleted(ChallengeId id) {
    return Find(_gameStateStorage.Get()->ChallengeProgress, id) != nullptr;
}
int ChallengeProgressService::GetCompletedChallengeAmount() {
    return _gameStateStorage.Get()->ChallengeProgress.CompleteAmount;
}
// Clears the total and the list together; rewards already granted stay with the player.
void ChallengeProgressService::ResetAll() {
    _gameStateStorage.Get()->ChallengeProgress = {};
    _gameStateStorage.Save();
}

}  // namespace game
