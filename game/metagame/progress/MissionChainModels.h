/*
 * Declares models on three levels: one mission, one chain, and the set of all chains. Each level
 * contains the model below it and passes the step on, adding what concerns its own record, such as
 * the check before accepting or the count of completed missions. The state belongs to the caller,
 * so one model object can serve many records.
 */
#pragma once
#include <memory>

#include "game/common/Ids.h"

namespace game {

struct MissionChainProgressState;
struct MissionChainSetProgressState;
struct MissionProgressState;

// The changes that each step of a story mission makes to the saved records. The models keep nothing and don't save.

class IMissionModel {
public:
    virtual ~IMissionModel() = default;
    // Starts the record afresh, so the counters left by the chain's previous mission are gone.
    virtual void Accept(MissionProgressState& state) = 0;
    // Each spawn counts as an attempt, so spawning again after a fail raises the count once more.
    virtual void Spawn(MissionProgressState& state) = 0;
    virtual void Complete(MissionProgressState& state) = 0;
    virtual void CompleteStage(MissionProgressState& state) = 0;
    // Only counts the fail. The attempts and completed stages stay, so the same mission can be
    // spawned again.
    virtual void Fail(MissionProgressState& state) = 0;
    virtual void StartStage(MissionProgressState& state) = 0;
};
class MissionModel final : public IMissionModel {
public:
    void Accept(MissionProgressState& state) override;
    void Spawn(MissionProgressState& state) override;
    void Complete(MissionProgressState& state) override;
    void CompleteStage(MissionProgressState& state) override;
    void Fail(MissionProgressState& state) override;
    void StartStage(MissionProgressState& state) override;
};

/// Each step applies to the chain's current mission.
class IMissionChainModel {
public:
    virtual ~IMissionChainModel() = default;
    virtual void Accept(MissionChainProgressState& state) = 0;
    virtual void Complete(MissionChainProgressState& state) = 0;
    virtual void Spawn(MissionChainProgressState& state) = 0;
    virtual void Fail(MissionChainProgressState& state) = 0;
    virtual void CompleteStage(MissionChainProgressState& state) = 0;
    virtual void StartStage(MissionChainProgressState& state) = 0;
};
class MissionChainModel final : public IMissionChainModel {
public:
    // Also true for a chain whose record was just created, as its mission has no attempts yet.
    bool CanStartNextMission(const MissionChainProgressState& state) const;
    // Throws InvalidOperationError and leaves the record as it was if the current mission has been
    // spawned but not completed.
    void Accept(MissionChainProgressState& state) override;
    void Complete(MissionChainProgressState& state) override;
    void Spawn(MissionChainProgressState& state) override;
    void Fail(MissionChainProgressState& state) override;
    void CompleteStage(MissionChainProgressState& state) override;
    void StartStage(MissionChainProgressState& state) override;

private:
    MissionModel _missionModel;
};

class IMissionChainSetModel {
public:
    virtual ~IMissionChainSetModel() = default;
    // The one step that doesn't need the chain to have a record already.
    virtual void AcceptMission(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
    virtual void SpawnMission(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
    virtual void StartMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
    // The chain's record remains, marked as completed, which is what allows its next mission to be
    // accepted.
    virtual void CompleteMission(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
    virtual void FailMission(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
    virtual void CompleteMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) = 0;
};
class MissionChainSetModel final : public IMissionChainSetModel {
public:
    // Gives the record itself, not a copy: changes made through the pointer change the state, even
    // though that is passed as const.
    std::shared_ptr<MissionChainProgressState> GetMissionChainProgressState(
        const MissionChainSetProgressState& state,
        MissionChainId chainId) const;  // or nullptr
    void AcceptMission(MissionChainSetProgressState& state, MissionChainId chainId) override;
    void SpawnMission(MissionChainSetProgressState& state, MissionChainId chainId) override;
    void StartMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) override;
    void CompleteMission(MissionChainSetProgressState& state, MissionChainId chainId) override;
    void FailMission(MissionChainSetProgressState& state, MissionChainId chainId) override;
    void CompleteMissionStage(MissionChainSetProgressState& state, MissionChainId chainId) override;
    // Not part of the interface, so a caller needs this concrete class. It drops the current
    // mission's progress but not the chain's count of completed missions.
    void GiveUpMission(MissionChainSetProgressState& state, MissionChainId chainId);

private:
    MissionChainModel _missionChainModel;
};

}  // namespace game
