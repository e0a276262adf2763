/*
 * Keeps the enabled lights in a list, in the order in which they were switched on.
 */
#include "engine/render/Light.h"

#include <vector>

namespace engine {

DESCRIBE(Light, Kind, Tone, Intensity, Range, Glow)

namespace {

std::vector<Light*>& List() {
    static auto& lights = *new std::vector<Light*>;
    return lights;
}

}  // namespace

void Light::OnEnabled() { List().push_back(this); }
void Light::OnDisabled() { std::erase(List(), this); }
std::span<Light* const> Light::All() { return List(); }

const Light* Light::Sun() {
    const Light* sun = nullptr;
    for (const Light* light : List()) {
        // Doesn't stop at the first match, so the last sun in the list wins.
        if (light->Kind == LightKind::Sun) sun = light;
    }
    return sun;
}

}  // namespace engine
