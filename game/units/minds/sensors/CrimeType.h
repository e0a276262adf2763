#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Single bits, so that a status can contain several.
enum class CrimeType {
    None = 0,
    ShowGun = 2,
    AimToNPC = 4,
    HitNPC = 8,
    ShootToNPC = 16,
    KillNPC = 32,
    Shoot = 64,
    Explosion = 128,
    HitByCarNPC = 256,
    KillByCarNPC = 512,
    ShootTrajectory = 1024,
    CarTheft = 2048,
};
DESCRIBE_ENUM(CrimeType, None, ShowGun, AimToNPC, HitNPC, ShootToNPC, KillNPC, Shoot, Explosion, HitByCarNPC,
              KillByCarNPC, ShootTrajectory, CarTheft)
constexpr CrimeType operator|(CrimeType a, CrimeType b) {
    return static_cast<CrimeType>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr CrimeType operator&(CrimeType a, CrimeType b) {
    return static_cast<CrimeType>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr CrimeType operator~(CrimeType a) { return static_cast<CrimeType>(~static_cast<int>(a)); }

/// Anybody wants to get away from these.
constexpr CrimeType DeadlyCrimes = CrimeType::Shoot | CrimeType::ShootToNPC | CrimeType::KillNPC | CrimeType::Explosion;

/// The combined effect of the crimes around a place.
struct CrimeStatus {
    float Severity = 0;
    Vector3 Position{0};  // the average of their positions
    game::CrimeType CrimeType = game::CrimeType::None;
    bool IsUnitVictim = false;
    float LastDeadlyTime = -1000;  // game time
};

}  // namespace game
