#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

/// How a surface is drawn, with values by name; change them with the Set methods, so drawing notices. An asset is
/// shared; a renderer gets its own copy with Renderer::OwnMaterial. Drawing uses "_Color", "_EmissionColor",
/// "_EffectVisibility", "_Dissolve_Progress", "_Glossiness" (0 dulls paint, panes and lamps) and, as another tint,
/// "_HorizonColor" of water; the others are the game's.
class Material {
public:
    static constexpr int SeeThrough = 2500;

    std::string Shader = "Standard";
    int Queue = 2000;  // from SeeThrough upwards: drawn from far to near, after all solid things
    OrderedMap<std::string, float> Floats;
    OrderedMap<std::string, Color> Colors;
    OrderedMap<std::string, Vector3> Vectors;

    float GetFloat(std::string_view name) const;  // 0 if it has none
    void SetFloat(std::string_view name, float value);
    Color GetColor(std::string_view name) const;  // white if it has none
    bool IsDull() const;
    void SetColor(std::string_view name, Color value);
    void SetVector(std::string_view name, Vector3 value);
    static std::uint32_t Changes();  // of all materials
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    DESCRIBED(Material)
};

}  // namespace engine
