#pragma once
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

/// Three values over a clip's length. Between two keys it never leaves their values, so nothing swings past what was
/// authored.
class KeyCurve {
public:
    struct Key {
        float Time = 0;  // share of the clip
        Vector3 Value{0}, Slope{0};
    };
    std::vector<Key> Keys;  // in the order of time

    /// After the keys were set. Flat ends come to rest; a curve that wraps has none.
    void FindSlopes(bool wraps, bool hasFlatEnds = true);
    Vector3 At(float time) const;  // before the first key and after the last it stays, or wraps

private:
    bool _wraps = false;
};

}  // namespace engine
