#pragma once

namespace game {

/// Conditions for attacks on outposts, and for their rewards.
class IOutpostConditions {
public:
    virtual ~IOutpostConditions() = default;
    virtual bool IsAvailableToAttack() const = 0;
    virtual bool CanCollectReward() const = 0;
};

}  // namespace game
