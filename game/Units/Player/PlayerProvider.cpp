#include "game/Units/Player/PlayerProvider.h"

#include "engine/loop/Waits.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/Factory/IUnitFactory.h"

namespace game {

BINDING(PlayerProvider) { builder.BindInterfacesTo<PlayerProvider>(); }

PlayerProvider::PlayerProvider(IUnitFactory* unitFactory) : _unitFactory(unitFactory), _player(unitFactory->Player()) {}

void PlayerProvider::Initialize() { _unitFactory->OnSpawnPlayer().Add({this, &PlayerProvider::PlayerSpawned}); }
void PlayerProvider::Dispose() { _unitFactory->OnSpawnPlayer().Remove({this, &PlayerProvider::PlayerSpawned}); }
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
