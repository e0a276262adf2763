#pragma once
#include "engine/base/Subscription.h"
#include "engine/scene/Component.h"
#include "game/common/time/IDayNightCycle.h"

namespace game {

/// Something in a scene whose look depends on the time of day.
class AbstractGameTimeListener : public Component {
public:
    void Construct(IDayNightCycle* dayNightCycle) {
        _dayNightCycle = dayNightCycle;
        if (IsActiveAndEnabled()) OnEnabled();  // it existed before the game's services
    }

protected:
    virtual void UpdateTime(float normalizedTime) = 0;
    void OnEnabled() override {
        if (_dayNightCycle == nullptr) return;  // the scene is being viewed on its own
        _subscription = _dayNightCycle->NormalizedTime().Subscribe(
            {this, [this](const float& normalizedTime) { UpdateTime(normalizedTime); }});
    }
    void OnDisabled() override { _subscription.End(); }

private:
    IDayNightCycle* _dayNightCycle = nullptr;
    Subscription _subscription;
};

}  // namespace game
