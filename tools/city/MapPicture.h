#pragma once
#include <string>

#include "tools/city/SceneWriter.h"

namespace city {

/// The city from above for the game's map, as a PNG. It shows a square with this half side around the city's middle;
/// content/config/MapConfig.json must match.
constexpr float MapHalfSide = 350;  // m
std::string MapPictureOf(const Plan& plan);

}  // namespace city
