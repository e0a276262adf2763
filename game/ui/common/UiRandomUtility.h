#pragma once
#include "engine/base/Random.h"

namespace game {
using namespace engine;

/// Random values for what windows show. They don't affect the game's own.
struct UiRandomUtility {
    template <class List> static decltype(auto) GetRandom(List&& list) { return Random::OneOf(list); }
    static float GetRandom(Vector2 range) { return Random::In(range); }  // both ends included
};

}  // namespace game
