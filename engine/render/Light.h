#pragma once
#include <span>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

enum class LightKind : std::uint8_t { Lamp, Sun };
DESCRIBE_ENUM(LightKind, Lamp, Sun)

/// A light of its own: a lamp shines on what stands near the ground below it; a sun takes the place of the hour's, and
/// shines where its object looks.
class Light : public Component {
public:
    LightKind Kind = LightKind::Lamp;
    Color Tone;
    float Intensity = 1;  // 0: none
    float Range = 6;      // m, of a lamp
    float Glow = 0.5f;    // m, the shine around a lamp; 0: none

    static std::span<Light* const> All();  // that are on
    static const Light* Sun();             // the last one that was switched on; nullptr: the hour's

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    DESCRIBED(Light)
};

}  // namespace engine
