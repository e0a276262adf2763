#pragma once
#include <string_view>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/common/effects/EffectSelector.h"

namespace game {
using namespace engine;

/// An effect triggered by a detector or an animation calling "PlayEffect".
class PlayEffectComponent : public Component {
public:
    void PlayEffect();

protected:
    void OnAnimationEvent(std::string_view name, std::string_view text) override;

private:
    Transform* effectAnchor = nullptr;
    EffectSelector effect;

    DESCRIBED(PlayEffectComponent)
};

}  // namespace game
