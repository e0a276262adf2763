#include "game/units/movement/UnitsMovementManager.h"

#include <algorithm>

#include "engine/loop/Clock.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/movement/IUnitMovement.h"

namespace game {

BINDING(UnitsMovementManager) { builder.BindInterfacesTo<UnitsMovementManager>(); }

UnitsMovementManager::UnitsMovementManager(IUnitFactory* factory) {
    factory->OnSpawnUnit().Add({this, &UnitsMovementManager::UnitSpawned});
    factory->OnReturnUnit().Add({this, &UnitsMovementManager::UnitDestroyed});
}

void UnitsMovementManager::UnitSpawned(IUnit* unit) {
    if (unit->IsPlayer()) {
        _player = unit;
    } else {
        _enemy.push_back(unit);
    }
}
void UnitsMovementManager::UnitDestroyed(IUnit* unit) {
    if (unit->IsPlayer()) {
        _player = nullptr;
    } else if (auto place = std::find(_enemy.begin(), _enemy.end(), unit); place != _enemy.end()) {
        _enemy.erase(place);
    }
}

void UnitsMovementManager::Tick() {
    if (Clock::Delta() == 0) return;
    if (_player != nullptr && _player->IsActive()) _player->Movement()->UpdateMovement();
    std::erase(_enemy, nullptr);  // gone with their scene
    for (std::size_t i = _enemy.size(); i-- > 0;) {
        if (i >= _enemy.size()) continue;  // some were removed meanwhile
        IUnit& unit = *_enemy[i];
        const bool isItsTurn = static_cast<std::size_t>(Clock::Frame()) % 2 == i % 2;
        if (isItsTurn && unit.IsActive() && unit.HasAnimator()) unit.Movement()->UpdateMovement();
    }
}

}  // namespace game
