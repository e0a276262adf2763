#pragma once

namespace game {

struct GameConfig;

/// A ConfigurationException that says what is wrong: something is missing, named twice or named in vain, a table can't
/// be drawn from, a value would make a dead game.
void CheckGameConfig(const GameConfig& config);

}  // namespace game
