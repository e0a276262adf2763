#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

/// The ring in which roosters fight.
class RoosterArena : public Component {
    DESCRIBED(RoosterArena)
};

/// Keeps the spectators moving.
class RoosterNPCsAnimationsController : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _change.Stop(); }

private:
    Routine Change();

    float _secondsToChangeAnimations = 2;
    std::vector<Ref<Animator>> _animators;
    Routine _change;

    DESCRIBED(RoosterNPCsAnimationsController)
};

}  // namespace game
