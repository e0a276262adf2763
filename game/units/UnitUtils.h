#pragma once
#include <cstdint>
#include <span>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Task.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/attributes/DamageAttribute.h"

namespace engine {
class Collider;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class DamageObject;
class ITriggerCollisionDetector;
class IUnit;
struct MissionPointConfig;
struct UnitPreset;

/// Operations on a unit as a whole.
struct UnitUtils {
    // In metres; 0 if one of them is gone.
    static float DistanceBetweenColliders(const IUnit* unit, const IUnit* target);  // negative: they overlap
    static float DistanceBetweenCenters(const IUnit* unit, const IUnit* target);
    static float DistanceTo(const IUnit* unit, const Transform* target);
    /// Has the length `scale`; zero if the unit is already there.
    static Vector3 DirectionTo(const IUnit* unit, const IUnit* enemy, float scale = 1);
    static Vector3 DirectionTo(const IUnit* unit, Vector3 point, float scale = 1);
    /// Anyone who fights the hero, or will as soon as he sees him. The police count only while they are after him.
    static bool IsFoeOfHero(const IUnit& npc);
    /// Whether he is flying, lying or getting up, when it would be unfair to attack him.
    static bool IsDown(const IUnit& unit);

    static void SetAnimationStyle(IUnit* unit, const UnitPreset& preset);
    static void RestoreAnimationStyle(IUnit* unit);  // to its preset's, unless it is lying as a ragdoll
    /// Moves the turn that an animation left on the skin over to the body.
    static void ApplyRootRotation(IUnit* unit);
    static void TurnVelocityToForward(IUnit* unit, Vector3 velocity);
    static void TurnToVelocity(IUnit* unit);
    static void SetWalkingSurface(IUnit* unit, Transform* surface);
    static void ResetWalkingSurface(IUnit* unit) { SetWalkingSurface(unit, nullptr); }
    /// Finds what a blow struck from that position would hit. Returns the number of results.
    static int GetCollidersInDamageArea(const IUnit* unit, const DamageObject& damage, std::uint32_t hitLayers,
                                        std::span<Collider*> results, Vector3 unitPosition);
    static Routine StartAnimation(Ref<IUnit> unit, AnimatorTriggerInfo trigger);  // lasts as long as the animation

    /// Takes movement away from a unit, or gives it back. Several callers can block it: each keeps its own hold, and
    /// the unit can move again when the last one has ended.
    static void SetActiveInput(IUnit* unit, bool isActive, Subscription& hold);
    /// Makes a sphere around the unit that notices others. The unit owns it.
    static ITriggerCollisionDetector* AddTriggerDetector(IUnit* unit, const std::string& name);
    static void UpdateDebugSettings(IUnit* player);
    static void UpdateEnergy(IUnit* unit, float deltaTime);

    static void TakeDamage(IUnit* unit, float amount, std::span<const DamageAttribute> attributes = {});
    static void Kill(IUnit* unit);
    static void RespawnOnCheckpoint(IUnit* unit, const MissionPointConfig& point);
    static void TeleportTo(IUnit* unit, Vector3 position, Quaternion rotation);
    /// Takes the unit's vehicle along.
    static Task<> TeleportToAsync(Ref<IUnit> unit, Vector3 position, Quaternion rotation);
    static std::string GetRole(const IUnit* unit);  // "Player", or the NPC's role
};

}  // namespace game
