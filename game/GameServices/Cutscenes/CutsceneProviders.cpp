#include "game/GameServices/Cutscenes/CutsceneProviders.h"

#include "engine/container/ObjectResolver.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/Features/Traffic/ICarAI.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/Stats/IUnitStats.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Units/UnitPreset.h"
#include "game/Vehicles/IVehicle.h"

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
