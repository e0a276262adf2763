#pragma once

namespace game {

struct GameConfig;

/// Throws a ConfigurationException that says what is wrong: something is missing or duplicated, a table can't be drawn
/// from, or a value would make the game unplayable.
void CheckGameConfig(const GameConfig& config);

}  // namespace game
