#include "engine/animation/AnimatedProperty.h"

#include <vector>

namespace engine {

namespace {

std::vector<const AnimatedProperty*>& All() {
    static std::vector<const AnimatedProperty*> all;
    return all;
}

}  // namespace

AnimatedProperty::AnimatedProperty(std::string_view name, Setter set) : Name(name), Set(set) { All().push_back(this); }

const AnimatedProperty* AnimatedProperty::Find(std::string_view name) {
    for (const AnimatedProperty* property : All()) {
        if (property->Name == name) return property;
    }
    return nullptr;
}

}  // namespace engine
