#include "game/units/player/PlayerProvider.h"

#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/factory/IUnitFactory.h"

namespace game {

BINDING(PlayerProvider) { builder.BindInterfacesTo<PlayerProvider>(); }

PlayerProvider::PlayerProvider(IUnitFactory* unitFactory) : _unitFactory(unitFactory), _player(unitFactory->Player()) {}

void PlayerProvider::Initialize() {
    _spawns = _unitFactory->OnSpawnPlayer().Subscribe({this, &PlayerProvider::PlayerSpawned});
}
void PlayerProvider::PlayerSpawned(IUnit* unit) {
    _player = unit;
    _onSpawnPlayer(unit);
}
bool PlayerProvider::IsPlayerExist() const { return _player && _player->IsExist(); }

Task<Ref<IUnit>> PlayerProvider::GetPlayerAsync(CancellationToken token) {
    while (!_player) co_await NextUpdate{token};
    co_return _player;
}

}  // namespace game
