#pragma once

namespace game {

class INpcAggroStatusProvider {
public:
    virtual ~INpcAggroStatusProvider() = default;
    virtual bool EnemyDetectPlayer() const = 0;  // some active enemy fights the player
};

}  // namespace game
