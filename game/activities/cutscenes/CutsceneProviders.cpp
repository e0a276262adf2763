#include "game/activities/cutscenes/CutsceneProviders.h"

#include "engine/container/ObjectResolver.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(CutscenePlayerUnitProvider)
DESCRIBE(CutsceneEnemyUnitProvider, preset, number)
DESCRIBE(PlayerCutsceneCarProvider)

void CutscenePlayerUnitProvider::Prepare(IObjectResolver& container) {
    _playerProvider = container.Resolve<IPlayerProvider>();
}
IUnit* CutscenePlayerUnitProvider::Unit() const { return _playerProvider->Player(); }

void CutsceneEnemyUnitProvider::Prepare(IObjectResolver& container) {
    _unitsProvider = container.Resolve<INpcProvider>();
}
IUnit* CutsceneEnemyUnitProvider::Unit() const {
    int count = 0;
    for (IUnit* enemy : _unitsProvider->AliveEnemies()) {
        if (enemy->State()->IsDead()) continue;  // still lying where the last fight was
        if (enemy->Stats()->Preset()->Id() == preset->Id() && count++ == number) return enemy;
    }
    return nullptr;
}

void PlayerCutsceneCarProvider::Prepare(IObjectResolver& container) {
    _playerProvider = container.Resolve<IPlayerProvider>();
}
ICarAI* PlayerCutsceneCarProvider::Car() const {
    const IUnitState& state = *_playerProvider->Player()->State();
    const IVehicle* vehicle = state.CurrentVehicle() != nullptr ? state.CurrentVehicle() : state.ForceSeatVehicle();
    return vehicle == nullptr ? nullptr : vehicle->Rigidbody()->Object().Get<ICarAI>();
}

}  // namespace game
