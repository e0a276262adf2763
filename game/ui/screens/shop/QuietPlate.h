#pragma once
#include "engine/base/Color.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {
using namespace engine;

constexpr Color TooDear{0.94f, 0.31f, 0.24f, 1};

/// While its goods can't be bought, a golden button shows its quietPlate instead, on which its text and price are still
/// readable.
void ShowQuietPlate(Button& button, Text& price, bool isQuiet);

}  // namespace game
