#include "game/Units/TestShooterMechanics/WeaponsDatabase.h"

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(WeaponData, Weapon, Projectile, MuzzleFlash)
DESCRIBE(WeaponsDatabase, weapons)

}  // namespace game
