#include "engine/render/Material.h"

namespace engine {

DESCRIBE(Material, Shader, Queue, Floats, Colors, Vectors)

namespace {
std::uint32_t s_changes = 0;
}
std::uint32_t Material::Changes() { return s_changes; }

float Material::GetFloat(std::string_view name) const {
    const float* found = Floats.Find(std::string(name));
    return found == nullptr ? 0 : *found;
}
void Material::SetFloat(std::string_view name, float value) {
    Floats[std::string(name)] = value;
    ++s_changes;
}
Color Material::GetColor(std::string_view name) const {
    const Color* found = Colors.Find(std::string(name));
    return found == nullptr ? Color{} : *found;
}
bool Material::IsDull() const {
    const float* gloss = Floats.Find("_Glossiness");
    return gloss != nullptr && *gloss == 0;
}
void Material::SetColor(std::string_view name, Color value) {
    Colors[std::string(name)] = value;
    ++s_changes;
}
void Material::SetVector(std::string_view name, Vector3 value) {
    Vectors[std::string(name)] = value;
    ++s_changes;
}

}  // namespace engine
