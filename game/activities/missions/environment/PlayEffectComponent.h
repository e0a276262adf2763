#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/effects/EffectSelector.h"

namespace game {
using namespace engine;

/// An effect that a detector beside it sets off.
class PlayEffectComponent : public Component {
public:
    void PlayEffect();

private:
    Transform* effectAnchor = nullptr;
    EffectSelector effect;

    DESCRIBED(PlayEffectComponent)
};

}  // namespace game
