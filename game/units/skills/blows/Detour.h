#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Steps round things between a fighter and his enemy, such as a table or a planter. He tries one side, then the other,
/// each time for a little longer.
class Detour {
public:
    /// Where to go from `at`, given the direct way.
    Vector2 Next(Vector3 at, Vector2 straight);

private:
    Vector3 _checked{0};
    float _checkAt = 0, _asideUntil = 0;  // game time
    float _side = 1;
    int _tries = 0;  // consecutive ones
};

}  // namespace game
