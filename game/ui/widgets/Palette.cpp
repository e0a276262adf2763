#include "game/ui/widgets/Palette.h"

namespace game {

DESCRIBE(DirectionLightPreset, lightRotation, lightIntencity, lightColor)
DESCRIBE(MaterialColor, colorField, color)
DESCRIBE(MaterialFloat, floatField, value)
DESCRIBE(MaterialPreset, colors, floats)
DESCRIBE(Palette, time, weather, ambient, light, skybox, roadSteam, carsFlashlights, lampFlashlight)

}  // namespace game
