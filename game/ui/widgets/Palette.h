#pragma once
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

enum class TimeState { Dawning, Morning, Day, Sunset, Evening, Night };
DESCRIBE_ENUM(TimeState, Dawning, Morning, Day, Sunset, Evening, Night)

struct DirectionLightPreset {
    Vector3 lightRotation{0};  // degrees
    float lightIntencity = 1;
    Color lightColor;
    DESCRIBED(DirectionLightPreset)
};
struct MaterialColor {
    std::string colorField;
    engine::Color color;
    DESCRIBED(MaterialColor)
};
struct MaterialFloat {
    std::string floatField;
    float value = 0;
    DESCRIBED(MaterialFloat)
};
struct MaterialPreset {
    std::vector<MaterialColor> colors;
    std::vector<MaterialFloat> floats;
    DESCRIBED(MaterialPreset)
};

/// How a scene looks at a time of day.
struct Palette {
    enum class Weather { None, Rain };
    TimeState time = TimeState::Day;
    Weather weather = Weather::None;
    Color ambient;
    DirectionLightPreset light;
    MaterialPreset skybox, roadSteam, carsFlashlights, lampFlashlight;
    DESCRIBED(Palette)
};
DESCRIBE_ENUM(Palette::Weather, None, Rain)

}  // namespace game
