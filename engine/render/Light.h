#pragma once
#include <span>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

enum class LightKind : std::uint8_t { Lamp, Sun };
DESCRIBE_ENUM(LightKind, Lamp, Sun)

/// An extra light: a lamp lights things near the ground below it; a sun replaces the hour's and shines in the direction
/// its object faces.
class Light : public Component {
public:
    LightKind Kind = LightKind::Lamp;
    Color Tone;
    float Intensity = 1;  // 0: none
    float Range = 6;      // m, of a lamp
    float Glow = 0.5f;    // m, the halo around a lamp; 0: none

    static std::span<Light* const> All();  // active ones
    static const Light* Sun();             // the one switched on last; nullptr: the hour's

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    DESCRIBED(Light)
};

}  // namespace engine
