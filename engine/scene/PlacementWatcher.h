#pragma once

namespace engine {

/// Notified when its transform's place in the world changes, even because of a parent. This may happen several times
/// for one move, and in the middle of the write: so only make a note of it, and look later.
class PlacementWatcher {
public:
    virtual ~PlacementWatcher() = default;
    virtual void OnMoved() = 0;    // position or rotation
    virtual void OnChanged() = 0;  // scale, parent or layer
};

}  // namespace engine
