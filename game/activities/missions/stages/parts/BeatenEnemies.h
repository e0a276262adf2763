#pragma once

namespace game {

/// Remembers for a while how many enemies were beaten in a failed or abandoned stage, so that they don't come back at
/// once.
class IBeatenEnemies {
public:
    virtual ~IBeatenEnemies() = default;
    virtual int Recall(const void* stage) const = 0;  // stage: its configuration
    virtual void Remember(const void* stage, int amount, float seconds) = 0;
};

}  // namespace game
