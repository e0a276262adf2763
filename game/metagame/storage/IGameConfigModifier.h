#pragma once
#include <utility>

namespace game {

struct GameConfig;

class IGameConfigModifier {
public:
    virtual ~IGameConfigModifier() = default;
    /// The configuration with the remote changes, and whether there were any.
    virtual std::pair<GameConfig*, bool> Modify(GameConfig* source) = 0;
};

}  // namespace game
