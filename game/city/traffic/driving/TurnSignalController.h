#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/city/traffic/driving/SignalType.h"

namespace engine {
class SceneObject;
}

namespace game {

/// Lamps that blink while switched on.
class TurnSignalController : public Component {
public:
    void SetState(bool newState);

protected:
    void OnUpdate() override;

private:
    void SetLamps(bool isLit);

    std::vector<Ref<SceneObject>> signals;
    bool state = false;
    bool _isLit = false;
    float _since = 0;  // game time

    DESCRIBED(TurnSignalController)
};

/// The lamps for one kind of signal.
struct CarSignals {
    void SetState(bool state) const;

    SignalType type = SignalType::None;
    std::vector<Ref<TurnSignalController>> signals;

    DESCRIBED(CarSignals)
};

}  // namespace game
