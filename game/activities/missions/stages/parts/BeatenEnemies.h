#pragma once

namespace game {

/// Remembers for a while how many enemies were beaten before a stage was left or lost, so that they don't return at
/// once.
class IBeatenEnemies {
public:
    virtual ~IBeatenEnemies() = default;
    virtual int Recall(const void* stage) const = 0;  // identified by its configuration
    virtual void Remember(const void* stage, int amount, float seconds) = 0;
};

}  // namespace game
