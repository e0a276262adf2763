#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

/// Three values over a clip's length. Between two keys it stays within their values, so nothing overshoots what was
/// authored.
class KeyCurve {
public:
    struct Key {
        float Time = 0;  // share of the clip
        Vector3 Value{0}, Slope{0};
    };
    std::vector<Key> Keys;  // in the order of time

    /// Call after setting the keys. Flat ends come to rest; a curve that wraps has no ends.
    void FindSlopes(bool wraps, bool hasFlatEnds = true);
    Vector3 At(float time) const;  // holds its end values outside the keys, or wraps

private:
    bool _wraps = false;
};

}  // namespace engine
