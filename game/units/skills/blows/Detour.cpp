#include "game/units/skills/blows/Detour.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"

namespace game {

Vector2 Detour::Next(Vector3 at, Vector2 straight) {
    constexpr float Pace = 0.4f, Least = 0.3f;  // s, and m that he should cover in that time
    constexpr float Aside = 0.5f, Forgets = 2;  // s: length of a detour, per attempt; when attempts restart
    const float now = Clock::Time();
    if (now < _asideUntil) {
        _checked = at;
        _checkAt = now + Pace;
        return Vector2{straight.y, -straight.x} * _side;
    }
    if (now < _checkAt) return straight;
    const bool hasRun = now < _checkAt + Pace;  // rather than doing something else meanwhile
    if (hasRun && Distance(at, _checked) < Least) {
        _tries = now < _asideUntil + Forgets ? _tries + 1 : 1;
        _asideUntil = now + Aside * static_cast<float>(_tries);
        _side = -_side;
    }
    _checked = at;
    _checkAt = now + Pace;
    return straight;
}

}  // namespace game
