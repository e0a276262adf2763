#pragma once
#include <deque>
#include <map>
#include <string>

#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/units/shooting/IWeaponPool.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IGameEventTrackSystem;
class IWeaponsDatabase;
class PoolsStorage;
class SignalBus;

/// Unused weapons wait here for their next owner.
class WeaponPool final : public Implements<IWeaponPool> {
public:
    WeaponPool(IWeaponsDatabase* weaponsDatabase, SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem,
               PoolsStorage* poolsStorage);
    TestWeapon* TryRetrieve(const WeaponId& weaponId) override;
    void Return(TestWeapon* weapon) override;

private:
    IWeaponsDatabase* _weaponsDatabase;
    SignalBus* _signalBus;
    IGameEventTrackSystem* _gameEventTrackSystem;
    PoolsStorage* _poolsStorage;
    std::map<std::string, std::deque<Ref<TestWeapon>>> _pools;
    Ref<Transform> _pooledWeaponsParent;
};

}  // namespace game
