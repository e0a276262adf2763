#include "game/units/shooting/weapon/WeaponPool.h"

#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/units/shooting/WeaponsDatabase.h"
#include "game/units/shooting/weapon/TestWeapon.h"

namespace game {

BINDING(WeaponPool) { builder.Bind<IWeaponPool, WeaponPool>(); }

WeaponPool::WeaponPool(IWeaponsDatabase* weaponsDatabase, SignalBus* signalBus,
                       IGameEventTrackSystem* gameEventTrackSystem, PoolsStorage* poolsStorage)
    : _weaponsDatabase(weaponsDatabase),
      _signalBus(signalBus),
      _gameEventTrackSystem(gameEventTrackSystem),
      _poolsStorage(poolsStorage) {
    SceneObject* parent = SceneObject::Create("WeaponPool", nullptr, false);
    parent->KeepAcrossScenes();
    _pooledWeaponsParent = &parent->GetTransform();
}

TestWeapon* WeaponPool::TryRetrieve(const WeaponId& weaponId) {
    const WeaponData* data = _weaponsDatabase->GetConfig(weaponId);
    if (data == nullptr) return nullptr;
    auto& idle = _pools[weaponId.Text()];
    while (!idle.empty() && !idle.front()) idle.pop_front();
    TestWeapon* weapon;
    if (idle.empty()) {
        weapon = SceneObject::Clone(*data->Weapon, _pooledWeaponsParent.Get(), false)->Get<TestWeapon>();
    } else {
        weapon = idle.front().Get();
        idle.pop_front();
    }
    weapon->Construct(_poolsStorage, _signalBus, _gameEventTrackSystem);
    weapon->GetTransform().SetParent(nullptr);
    weapon->Object().SetActive(true);
    return weapon;
}

void WeaponPool::Return(TestWeapon* weapon) {
    _pools[weapon->id].emplace_back(weapon);
    weapon->GetTransform().SetParent(_pooledWeaponsParent.Get(), false);
}

}  // namespace game
