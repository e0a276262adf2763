#pragma once

namespace game {

class INpcAggroStatusProvider {
public:
    virtual ~INpcAggroStatusProvider() = default;
    virtual bool EnemyDetectPlayer() const = 0;  // any active enemy is fighting the player
};

}  // namespace game
