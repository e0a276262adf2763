#pragma once
#include <span>
#include <vector>

#include "engine/container/Implements.h"
#include "game/world/detail/ICustomLodGrid.h"

namespace game {

/// The level for a distance: the index of the first threshold not exceeded, otherwise their number.
class BaseLodLevelResolver final : public Implements<ILodLevelResolver> {
public:
    explicit BaseLodLevelResolver(std::span<const float> distances);  // m, ascending
    int GetLodLevel(float sqrDistance) const override;
    int MaxLodLevel() const override { return static_cast<int>(_lodSqrDistance.size()); }

private:
    std::vector<float> _lodSqrDistance;
};

}  // namespace game
