#pragma once

namespace game {

/// Something that stands still and is shown by its distance. Pooled objects leave it to the observer to switch them on.
class IStaticCustomLodObserver {
public:
    virtual ~IStaticCustomLodObserver() = default;
    virtual void UpdatePositionAndCell() = 0;
    virtual void DisableLodObserver() = 0;
};

}  // namespace game
