#pragma once
#include <string>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

namespace game {
using namespace engine;

/// Something that a tornado sets in motion.
class AnimationObject : public Component {
public:
    void Play();

    ClipPlayer* Animation = nullptr;
    std::string Clip;  // its name

    DESCRIBED(AnimationObject)
};

}  // namespace game
