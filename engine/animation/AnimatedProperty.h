#pragma once
#include <string_view>

namespace engine {

class SceneObject;

/// What clips can move by tracks, registered beside the class that has it:
///   static const AnimatedProperty alpha{"alpha", 1, &SetAlpha};
class AnimatedProperty {
public:
    using Setter = void (*)(SceneObject& object, const float* values);
    AnimatedProperty(std::string_view name, int valueCount, Setter set);
    static const AnimatedProperty* Find(std::string_view name);

    const std::string_view Name;
    const int ValueCount;  // 1 to 4
    const Setter Set;
};

}  // namespace engine
