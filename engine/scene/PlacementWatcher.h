#pragma once

namespace engine {

/// Told when the transform that it watches got another place in the world, also through one above it. It may be told
/// often for one move, and from inside the write: note it, and look later.
class PlacementWatcher {
public:
    virtual ~PlacementWatcher() = default;
    virtual void OnMoved() = 0;    // position or rotation
    virtual void OnChanged() = 0;  // scale, parent or layer
};

}  // namespace engine
