/*
 * Defines the interface through which other code reaches a character and its parts. It combines
 * identity and state flags, events, access to parts such as movement or health, and the calls that
 * set the unit up and change its skin. Parts are handed out as plain pointers, and some can be
 * missing, so callers need to check those marked below.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "game/units/UnitDebugInfo.h"

namespace game {
using namespace engine;

// Pointers and references need no full definition, so these declarations spare users of this
// header the includes. Code that calls into a part must include that part's header itself.
class CollectablesCollector;
class HealthSystem;
class IAcrobatics;
class IAimTarget;
class ICombatManager;
class IDeathHandler;
class IEnemyProvider;
class IInteractableObject;
class ILayersConfig;
class IObstaclesDetector;
class IUnitAnimator;
class IUnitBody;
class IUnitEnergy;
class IUnitInput;
class IUnitInventory;
class IUnitMovement;
class IUnitSettings;
class IUnitSkinPool;
class IUnitState;
class IUnitStats;
class IVehicleDetector;
class IWeaponController;
class KinematicActivator;
class NpcController;
class SimpleBlobShadow;
struct SkinId;
struct UnitPreset;

/// A character: the player, an enemy, a citizen. Parts that it may lack are marked.
class IUnit {
public:
    virtual ~IUnit() = default;
    virtual Event<bool>& OnSetActiveState() = 0;
    // Passes the unit along, so one handler can serve several units.
    virtual Event<IUnit*, bool>& OnSetActive() = 0;  // when its component is switched on or off
    virtual Event<>& OnChangeSkin() = 0;

    // Check this before using NpcController, which the player lacks; DamagableMemory relies on
    // that order.
    virtual bool IsPlayer() const = 0;
    virtual void SetIsPlayer(bool isPlayer) = 0;
    virtual int Id() const = 0;  // stays the same when pooled
    virtual void SetId(int id) = 0;
    virtual bool CanMove() const = 0;
    virtual bool CanUseSkill() const = 0;
    virtual bool IsActive() const = 0;  // it takes part in play
    virtual void SetIsActive(bool isActive) = 0;
    virtual bool IsExist() const = 0;
    virtual bool HasAnimator() const = 0;
    // A reference, so copy the string if it must outlive the unit.
    virtual const std::string& DeathSound() const = 0;

    // The getters are const but return mutable parts, so even a const IUnit lets its parts be
    // changed.
    virtual IUnitSettings* Settings() const = 0;
    virtual IUnitState* State() const = 0;
    virtual IUnitEnergy* Energy() const = 0;
    // Skin changes can make this pointer come or go, so don't assume that one fetched earlier
    // still holds.
    virtual IUnitAnimator* Animator() const = 0;  // nullptr without a skin
    virtual IUnitBody* Body() const = 0;
    virtual IAcrobatics* Acrobatics() const = 0;
    virtual IObstaclesDetector* Detector() const = 0;
    virtual ICombatManager* CombatManager() const = 0;
    virtual IUnitMovement* Movement() const = 0;
    virtual IUnitStats* Stats() const = 0;
    virtual HealthSystem* Health() const = 0;
    virtual IDeathHandler* DeathHandler() const = 0;
    virtual SimpleBlobShadow* Shadow() const = 0;
    virtual IUnitInput* Input() const = 0;
    virtual IVehicleDetector* VehicleDetector() const = 0;                   // may be absent
    // The method's name hides the class of the same name in this scope, hence the game:: before
    // the type. The same goes for NpcController and KinematicActivator.
    virtual game::CollectablesCollector* CollectablesCollector() const = 0;  // may be absent
    virtual IAimTarget* AimTarget() const = 0;
    virtual game::NpcController* NpcController() const = 0;            // not on the player
    virtual game::KinematicActivator* KinematicActivator() const = 0;  // may be absent
    virtual IWeaponController* WeaponController() const = 0;
    virtual IUnitInventory* UnitInventory() const = 0;  // nullptr without a skin
    virtual IEnemyProvider* EnemyProvider() const = 0;
    virtual IInteractableObject* Interactable() const = 0;  // may be absent

    // The shared pointers let the unit share ownership of these parts, whereas settings comes as a
    // plain pointer that conveys none.
    virtual void Construct(IUnitSettings* settings, std::shared_ptr<IUnitState> state,
                           std::shared_ptr<IUnitEnergy> energy, std::shared_ptr<IDeathHandler> deathHandler,
                           std::shared_ptr<IEnemyProvider> enemyProvider) = 0;
    virtual void Initialize(const UnitPreset& preset, ILayersConfig* layersConfig) = 0;
    virtual void SetSkin(IUnitSkinPool& pool, const SkinId& skinId) = 0;
    // Afterwards Animator and UnitInventory give nullptr until another skin is set.
    virtual void RemoveSkin(IUnitSkinPool& pool) = 0;
    // Returned by value, so it doesn't follow later changes.
    virtual UnitDebugInfo GetInfo() const = 0;
    virtual void Reset() = 0;
};

}  // namespace game
