/*
 * Declares a trigger component that holds one time scale request for as long as _isSlowed is set.
 * Construct has to supply both services before the trigger callbacks run, since those use them
 * directly.
 */
#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IPlayerProvider;
class ITimeScaleService;

/// Slows the game while the player's car is inside.
class ChangeTimescaleTrigger : public Component {
public:
    void Construct(IPlayerProvider* playerProvider, ITimeScaleService* timeScaleService) {
        _playerProvider = playerProvider;
        _timeScaleService = timeScaleService;
    }
    void RevertTimeScale();

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;
    // Without this, a request made inside the volume would outlast the component's active time.
    // With no open request it does nothing.
    void OnDisabled() override { RevertTimeScale(); }

private:
    bool IsPlayersCar(const Collider& collider) const;

    float timeScale = 0.5f;
    float changeTimeScaleDuration = 1;  // s
    IPlayerProvider* _playerProvider = nullptr;
    ITimeScaleService* _timeScaleService = nullptr;
    bool _isSlowed = false;

    DESCRIBED(ChangeTimescaleTrigger)
};

}  // namespace game
