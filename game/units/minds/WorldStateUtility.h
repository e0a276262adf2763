#pragma once
#include "engine/base/Each.h"
#include "game/planner/state/WorldState.h"

namespace game {

// Split in two, as ENGINE_EACH can't take more at once.
#define GAME_WORLD_KEYS(m)                                                                                            \
    ENGINE_EACH(m, , IsAlive, HasActiveReaction, CurrentPosition, SpawnPosition, IsHiding, IsAtPosition,              \
                TargetPosition, CanShoot, ReadyToShoot, LookAround, IsAtShootPosition, TargetId, AnimateForTarget,    \
                AnimationIdForTarget, TargetIdIsNearby, FollowTargetDuration, HasRangeWeapon, HasAmmoInClip, HasAmmo, \
                AmmoInClip, HasEnemy, IsEnemyDead, EnemyPosition, DistanceToEnemy, EnemyId, IsEnemyOnLOS,             \
                LastTimeEnemyOnLOS, HasLeader, HasPossibleLeader, IsLeaderDead, LeaderPosition, DistanceToLeader,     \
                LeaderId, PossibleLeaderId, InteractWithLeader, LeaderIsNearby)                                       \
    ENGINE_EACH(m, , Threat, IsInDanger, Aggro, AggroToAttackReached, HasUncoveredPosition, UncoveredPosition,        \
                IsDisabledSelfSaving, ClosestAvailableShelterValid, ClosestAvailableShelterId, IsInShelter,           \
                CurrentShelterValid, CurrentShelterId, CurrentShelterShootPosition, CurrentShelterCanShootToTarget,   \
                CurrentShelterCanShootToTargetObstacle, IsSimulateCityLife, NextWaypointId, PreviousWaypointId,       \
                Tiredness, Rested, IsResting, ControlAreaAround, ControlAreaInitialized, Crime, CrimePosition,        \
                IsInCrimeScene, HasCrimeAround, MemoryHashCode, ExplodeNearEnemy, CollectArenaResource,               \
                HasArenaResource, IsInVehicle, HasConfidence, GivesView, IsInWayOfCar, Submits, HasDelivery)

/// All the facts that NPCs reason about. Some names share a key, see WorldKey: ReadyToShoot is HasRangeWeapon,
/// IsAtShootPosition is IsInVehicle, CurrentShelterCanShootToTarget is HasArenaResource. Behaviours rely on that.
struct WorldStateUtility {
#define GAME_WORLD_KEY(Self, x) static constexpr WorldKey x{#x};
    GAME_WORLD_KEYS(GAME_WORLD_KEY)
#undef GAME_WORLD_KEY

    /// Where the danger comes from: the enemy, or else the crime.
    static Vector3 GetThreatSource(const WorldState& memory) {
        return memory.Get(memory.Is(HasEnemy, true) ? EnemyPosition : CrimePosition).V3Value;
    }
};

}  // namespace game
