#pragma once

namespace game {

/// Something stationary that is shown depending on its distance. Pooled objects leave it to this observer to show them.
class IStaticCustomLodObserver {
public:
    virtual ~IStaticCustomLodObserver() = default;
    virtual void UpdatePositionAndCell() = 0;
    virtual void DisableLodObserver() = 0;
};

}  // namespace game
