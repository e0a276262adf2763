#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class CameraType { None, Static, Game, Aim, Vehicle, HipShooting, RoosterFight };
DESCRIBE_ENUM(CameraType, None, Static, Game, Aim, Vehicle, HipShooting, RoosterFight)
enum class CameraInputType { UserInput, Recoil };

}  // namespace game
