#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Round what stands between a fighter and his enemy: a table, a planter. He tries one side, then the other, each time
/// a little longer.
class Detour {
public:
    /// Where to go, from where he is now, if that is the straight way.
    Vector2 Next(Vector3 at, Vector2 straight);

private:
    Vector3 _checked{0};
    float _checkAt = 0, _asideUntil = 0;  // game time
    float _side = 1;
    int _tries = 0;  // in a row
};

}  // namespace game
