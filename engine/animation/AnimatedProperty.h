#pragma once
#include <string_view>

#include "engine/base/Vector.h"

namespace engine {

class SceneObject;

/// What clips can move by tracks, registered beside the class that has it:
///   static const AnimatedProperty alpha{"alpha", &SetAlpha};
class AnimatedProperty {
public:
    using Setter = void (*)(SceneObject& object, Vector3 values);
    AnimatedProperty(std::string_view name, Setter set);
    static const AnimatedProperty* Find(std::string_view name);

    const std::string_view Name;
    const Setter Set;
};

}  // namespace engine
