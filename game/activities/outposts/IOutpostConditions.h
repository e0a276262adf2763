#pragma once

namespace game {

/// Decides whether outposts can be attacked and rewards collected.
class IOutpostConditions {
public:
    virtual ~IOutpostConditions() = default;
    virtual bool IsAvailableToAttack() const = 0;
    virtual bool CanCollectReward() const = 0;
};

}  // namespace game
