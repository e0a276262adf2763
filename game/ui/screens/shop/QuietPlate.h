#pragma once
#include "engine/base/Color.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {
using namespace engine;

constexpr Color TooDear{0.94f, 0.31f, 0.24f, 1};

/// A golden button whose goods can't be had now shows its quietPlate instead, on which its words and price can still be
/// read.
void ShowQuietPlate(Button& button, Text& price, bool isQuiet);

}  // namespace game
