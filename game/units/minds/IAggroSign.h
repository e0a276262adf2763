#pragma once

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

/// On an NPC's object: shows that it is hunting the player.
class IAggroSign {
public:
    virtual ~IAggroSign() = default;
    virtual void Connect(IObjectResolver& game) = 0;  // once, when the NPC has been built
};

}  // namespace game
