#pragma once
#include "engine/base/Subscription.h"
#include "engine/scene/Component.h"
#include "game/common/time/IDayNightCycle.h"

namespace game {

/// Something in a scene that looks different by the hour.
class AbstractGameTimeListener : public Component {
public:
    void Construct(IDayNightCycle* dayNightCycle) {
        _dayNightCycle = dayNightCycle;
        if (IsActiveAndEnabled()) OnEnabled();  // it was there before the game's services
    }

protected:
    virtual void UpdateTime(float normalizedTime) = 0;
    void OnEnabled() override {
        if (_dayNightCycle == nullptr) return;  // a scene that is looked at alone
        _subscription = _dayNightCycle->NormalizedTime().Subscribe(
            {this, [this](const float& normalizedTime) { UpdateTime(normalizedTime); }});
    }
    void OnDisabled() override { _subscription.End(); }

private:
    IDayNightCycle* _dayNightCycle = nullptr;
    Subscription _subscription;
};

}  // namespace game
