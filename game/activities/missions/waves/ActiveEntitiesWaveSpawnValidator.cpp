#include "game/activities/missions/waves/ActiveEntitiesWaveSpawnValidator.h"

#include <utility>

#include "engine/loop/Waits.h"
#include "game/common/AssertUtils.h"

namespace game {

ActiveEntitiesWaveSpawnValidator::ActiveEntitiesWaveSpawnValidator(IWaveSetController* waveSetController,
                                                                   WaveEntityType entityType,
                                                                   std::function<bool(int)> validatePredicate)
    : _waveSetController(AssertUtils::NotNull(waveSetController, "waveSetController")),
      _entityType(entityType),
      _validatePredicate(std::move(validatePredicate)) {
    _waveSetController.AddListener(this);
    Update();
}

Task<> ActiveEntitiesWaveSpawnValidator::WaitUntilSpawnAllowedAsync(CancellationToken cancellationToken) {
    co_await Until([this] { return _isSpawnAllowed; }, cancellationToken);
}

void ActiveEntitiesWaveSpawnValidator::Update() {
    _isSpawnAllowed = _validatePredicate(_waveSetController.StateProvider().ActiveEntities(_entityType));
}

}  // namespace game
