#pragma once
#include <string_view>

#include "engine/base/Vector.h"

namespace engine {

class SceneObject;

/// A property that clips can animate with tracks, registered beside its class:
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
