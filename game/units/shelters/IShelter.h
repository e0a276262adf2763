#pragma once
#include <span>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// What is between a shelter and a target.
struct ObstacleState {
    ObstacleState() = default;
    ObstacleState(bool hasObstacle, bool isObstacleDestroyable)
        : CanShoot(!hasObstacle || isObstacleDestroyable),
          HasObstacle(hasObstacle),
          IsObstacleDestroyable(isObstacleDestroyable) {}

    bool CanShoot = false;
    bool HasObstacle = false;
    bool IsObstacleDestroyable = false;
};
struct ShelterShootState {
    bool CanShootToTarget = false;
    bool CanShootToTargetObstacle = false;
    Vector3 BestShootPosition{0};
};

/// One hiding place behind a shelter; several form a chain.
class IShelterHideNode {
public:
    virtual ~IShelterHideNode() = default;
    virtual Vector3 Position() const = 0;
    virtual std::span<const Vector3> ShootPositions() = 0;  // where he leans out
    virtual IShelterHideNode* NextNode() const = 0;         // may be absent
    virtual IShelterHideNode* PreviousNode() const = 0;     // may be absent
    virtual IShelterHideNode* First() = 0;
    virtual IShelterHideNode* Last() = 0;
};

/// Knows which NPC occupies a shelter. Only one can, identified by the hash of its memory.
class IShelterOccupationRepository {
public:
    virtual ~IShelterOccupationRepository() = default;
    virtual bool TryOccupy(int memoryHashCode) = 0;
    virtual void Release(int memoryHashCode) = 0;
    virtual bool CanVisit(int memoryHashCode) const = 0;
    virtual void Reset() = 0;
};

class IShelterState {
public:
    virtual ~IShelterState() = default;
    virtual bool IsActive() const = 0;
    virtual bool IsAvailableForHiding() const = 0;
    virtual ObstacleState Obstacles() const = 0;
    virtual void SetActive(bool state) = 0;
    virtual void Update(Vector3 playerPosition) = 0;
};

class IShelter {
public:
    virtual ~IShelter() = default;
    virtual int Id() = 0;
    virtual Vector3 HideDirection() const = 0;
    virtual Vector3 Position() const = 0;
    virtual float Height() const = 0;          // m
    virtual IShelterHideNode* HideNode() = 0;  // the first one; may be absent
    virtual IShelterOccupationRepository& OccupationRepository() = 0;
    virtual IShelterState& State() = 0;
    virtual ObstacleState GetObstacleStateForTarget(Vector3 target) = 0;
    virtual ShelterShootState UpdateShootState(Vector3 shootTarget, Vector3 unitPosition) = 0;
    virtual Vector3 GetClosestHidePosition(Vector3 currentPosition) = 0;
};

}  // namespace game
