/*
 * Contract for recording completed challenge missions with their rewards, asking about one by its
 * id or for the total, and clearing the progress.
 */
#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;
struct ChallengeId;

class IChallengeProgressService {
public:
    virtual ~IChallengeProgressService() = default;
    virtual void CompleteMission(ChallengeId id, const std::vector<std::shared_ptr<IContent>>& reward) = 0;
    virtual bool IsMissionCompleted(ChallengeId id) = 0;
    virtual int GetCompletedChallengeAmount() = 0;  // including repeats
    virtual void ResetAll() = 0;
};

}  // namespace game
