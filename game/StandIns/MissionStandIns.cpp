/*
 * Binds a revive service that refuses at once: the task ends with false, without waiting or
 * looking at the cancellation token.
 */
#include "engine/container/Implements.h"
#include "game/GameServices/Revive/IReviveCharacterService.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoRevival final : public Implements<IReviveCharacterService> {
public:
    Task<bool> TryRespawnAsync(CancellationToken) override { co_return false; }
};

}  // namespace

STAND_IN(ReviveCharacterService) { builder.BindInterfacesTo<NoRevival>(); }

}  // namespace game
