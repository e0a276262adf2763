#pragma once

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

/// Stands beside an NPC's other components and shows that it hunts the player.
class IAggroSign {
public:
    virtual ~IAggroSign() = default;
    virtual void Connect(IObjectResolver& game) = 0;  // once, when the NPC has been built
};

}  // namespace game
