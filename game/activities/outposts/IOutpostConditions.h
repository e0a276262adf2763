#pragma once

namespace game {

/// What holds back attacks on outposts, and their rewards.
class IOutpostConditions {
public:
    virtual ~IOutpostConditions() = default;
    virtual bool IsAvailableToAttack() const = 0;
    virtual bool CanCollectReward() const = 0;
};

}  // namespace game
