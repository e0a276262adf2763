/*
 * Lets one part of the game leave a reward's contents for another part to read later.
 */
#pragma once
#include <memory>
#include <span>

namespace game {

class IContent;

class ILastCollectedRewardStorage {
public:
    virtual ~ILastCollectedRewardStorage() = default;
    virtual std::span<const std::shared_ptr<IContent>> GetReward() const = 0;
    virtual void SetReward(std::span<const std::shared_ptr<IContent>> contentSet) = 0;
};

}  // namespace game
