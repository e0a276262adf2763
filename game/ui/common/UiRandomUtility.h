#pragma once
#include "engine/base/Random.h"

namespace game {
using namespace engine;

/// Draws for what windows show; they change nothing for the game's own ones.
struct UiRandomUtility {
    template <class List> static decltype(auto) GetRandom(List&& list) { return Random::OneOf(list); }
    static float GetRandom(Vector2 range) { return Random::In(range); }  // both ends may come
};

}  // namespace game
