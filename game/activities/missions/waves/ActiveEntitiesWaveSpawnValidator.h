#pragma once
#include <functional>

#include "engine/container/Implements.h"
#include "game/activities/missions/waves/IWaves.h"

namespace game {

/// Allows the next wave once few enough enemies of the earlier ones are left.
class ActiveEntitiesWaveSpawnValidator final : public Implements<IWaveSpawnValidator, IWaveObserver> {
public:
    ActiveEntitiesWaveSpawnValidator(IWaveSetController* waveSetController, WaveEntityType entityType,
                                     std::function<bool(int)> validatePredicate);
    bool IsSpawnAllowed() const override { return _isSpawnAllowed; }
    Task<> WaitUntilSpawnAllowedAsync(CancellationToken cancellationToken) override;

    void OnHandleEntityEvent(const WaveEntityEvent& /*entityEvent*/) override { Update(); }
    void OnWaveStarted(int /*waveNumber*/) override { Update(); }
    void OnCleared() override { Update(); }

private:
    void Update();

    IWaveSetController& _waveSetController;
    WaveEntityType _entityType;
    std::function<bool(int)> _validatePredicate;
    bool _isSpawnAllowed = false;
};

}  // namespace game
