/*
 * Remembers the contents of a single reward, which the next one replaces.
 */
#include <vector>

#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/world/offers/ILastCollectedRewardStorage.h"

namespace game {
namespace {

class LastCollectedRewardStorage final : public Implements<ILastCollectedRewardStorage> {
public:
    // The span looks into the member, so it is no longer valid after the next SetReward.
    std::span<const std::shared_ptr<IContent>> GetReward() const override { return _contentSet; }
    void SetReward(std::span<const std::shared_ptr<IContent>> contentSet) override {
        // Copies before the old contents are released, so even a span from GetReward can be passed
        // in.
        _contentSet = std::vector(contentSet.begin(), contentSet.end());
    }

private:
    std::vector<std::shared_ptr<IContent>> _contentSet;
};

}  // namespace

BINDING(LastCollectedRewardStorage) { builder.BindInterfacesTo<LastCollectedRewardStorage>(); }

}  // namespace game
