/*
 * Builds a unit by hand from the player's or the enemy's template, without the container or the
 * factory. The components are cached first, then Construct hands over state, energy, death handler
 * and enemy provider, and last the stats are filled from the preset and the health is set up.
 */
#pragma once
#include "engine/base/Owned.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Units/CoreUnit/DeathListener/DeathHandlers.h"
#include "game/Units/CoreUnit/EnemyProvider/EnemyProviders.h"
#include "game/Units/CoreUnit/Energy/UnitEnergy.h"
#include "game/Units/CoreUnit/Health/HealthSystem.h"
#include "game/Units/CoreUnit/Settings/UnitSettings.h"
#include "game/Units/CoreUnit/State/UnitState.h"
#include "game/Units/CoreUnit/Stats/IUnitStats.h"
#include "game/Units/CoreUnit/Unit.h"
#include "game/Units/TestShooterMechanics/Controllers/PlayerWeaponController.h"
#include "game/Units/UnitPreset.h"

namespace game {

/// One of the game's own templates, with what the unit factory would make for it, but without a skin.
inline Unit* MakeTestUnit(bool isPlayer, SignalBus* signals = nullptr) {
    SceneObject* object = Templates::Make(isPlayer ? "PlayerUnit" : "EnemyUnit");
    Unit* unit = object->Get<Unit>();
    unit->SetIsPlayer(isPlayer);
    unit->CacheComponents();
    if (auto* weapons = object->Get<PlayerWeaponController>()) weapons->SetEnabled(false);  // it has no services
    auto* settings = Assets::Load<UnitSettings>("UnitSettings");
    // State and energy are made from the same settings that the unit gets. The signals are passed
    // on as they came, null by default.
    unit->Construct(settings, MakeShared<UnitState>(unit, settings), MakeShared<UnitEnergy>(settings->EnergyConfig()),
                    DeathHandlerUtility::GetDeathController(unit, signals), std::make_shared<MockEnemyProvider>());
    unit->Stats()->InitStats(Assets::Load<UnitPreset>(isPlayer ? "Player" : "Thug"));
    unit->Health()->Init(0);
    return unit;
}

}  // namespace game
