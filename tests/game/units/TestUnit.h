/*
 * Builds a ready unit from a template without the game's services: it finds the components, hands
 * them state, energy, a death controller and mock enemies, then loads the stats and starts the
 * health. Conditions and other unit code can be tried on the result directly. The order matters to
 * whoever extends it, because Stats and Health are used only after Construct.
 */
#pragma once
#include "engine/base/Owned.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/common/SignalBus.h"
#include "game/units/Unit.h"
#include "game/units/UnitPreset.h"
#include "game/units/combat/EnemyProviders.h"
#include "game/units/death/DeathHandlers.h"
#include "game/units/settings/UnitSettings.h"
#include "game/units/shooting/controllers/PlayerWeaponController.h"
#include "game/units/state/UnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/units/stats/IUnitStats.h"
#include "game/units/stats/UnitEnergy.h"

namespace game {

/// One of the game's own templates, with everything the unit factory would add, except a skin.
inline Unit* MakeTestUnit(bool isPlayer, SignalBus* signals = nullptr) {
    SceneObject* object = Templates::Make(isPlayer ? "PlayerUnit" : "EnemyUnit");
    Unit* unit = object->Get<Unit>();
    unit->SetIsPlayer(isPlayer);
    unit->CacheComponents();
    if (auto* weapons = object->Get<PlayerWeaponController>()) weapons->SetEnabled(false);  // it has no services
    auto* settings = Assets::Load<UnitSettings>("UnitSettings");
    // State and energy are built from the same settings object. The signals argument may be null
    // and goes on to the death controller as it is.
    unit->Construct(settings, MakeShared<UnitState>(unit, settings), MakeShared<UnitEnergy>(settings->EnergyConfig()),
                    DeathHandlerUtility::GetDeathController(unit, signals), std::make_shared<MockEnemyProvider>());
    unit->Stats()->InitStats(Assets::Load<UnitPreset>(isPlayer ? "Player" : "Thug"));
    unit->Health()->Init(0);
    return unit;
}

}  // namespace game
