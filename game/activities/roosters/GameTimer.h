#pragma once
#include <algorithm>

#include "engine/loop/Clock.h"

namespace game {

/// A countdown in game time.
class GameTimer {
public:
    void Start(float seconds) { _end = engine::Clock::Time() + seconds; }
    float Left() const { return std::max(0.0f, _end - engine::Clock::Time()); }  // s
    bool IsRunning() const { return Left() > 0; }

private:
    float _end = 0;
};

}  // namespace game
