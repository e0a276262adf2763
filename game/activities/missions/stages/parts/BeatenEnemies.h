#pragma once

namespace game {

/// Remembers for a while how many enemies were beaten in a stage that was left or lost: they don't get up at once.
class IBeatenEnemies {
public:
    virtual ~IBeatenEnemies() = default;
    virtual int Recall(const void* stage) const = 0;  // by its configuration
    virtual void Remember(const void* stage, int amount, float seconds) = 0;
};

}  // namespace game
