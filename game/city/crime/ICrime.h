#pragma once
#include <memory>
#include <optional>

#include "engine/base/Vector.h"
#include "game/units/minds/sensors/CrimeType.h"
#include "game/units/npc/NpcRole.h"

namespace game {
using namespace engine;

class IUnit;

/// Details of a crime besides its place. Empty: unknown.
struct CrimeMetadata {
    std::optional<NpcRole> VictimRole;
    std::optional<NpcRole> Role;
    bool IsVehicle = false;
    bool IsSeenByPatrol = false;  // and serious enough
};

class ICrimePosition {
public:
    virtual ~ICrimePosition() = default;
    virtual Vector3 Position() const = 0;
};

class ICrime {
public:
    virtual ~ICrime() = default;
    virtual bool IsActive() const = 0;
    virtual IUnit* Criminal() const = 0;  // may be unknown
    virtual CrimeType Type() const = 0;
    virtual Vector3 SourcePosition() const = 0;
    virtual float Time() const = 0;                   // game time when it was committed
    virtual float RadiusOfInfluenceArea() const = 0;  // m
    virtual int CrimeTargetHash() const = 0;          // identifies the target
    virtual float TotalSeverity() const = 0;
    virtual CrimeMetadata& Metadata() = 0;  // fill it in before Setup
    virtual void Setup(IUnit* criminal, std::shared_ptr<ICrimePosition> crimePosition, int targetHash) = 0;
    virtual void DecreaseSeverity(float tickDuration) = 0;
    virtual float GetSeverity(Vector3 position) const = 0;
    virtual bool Similar(const ICrime& newCrime) const = 0;
    virtual void Return() = 0;  // to the pool
};

struct CrimeUtility {
    static bool IsPoliceVictim(ICrime& crime) { return crime.Metadata().VictimRole == NpcRole::Police; }
};

}  // namespace game
