#pragma once
#include <functional>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Ground that citizens don't enter for as long as this object exists: they wait at its edge, and no new ones come
/// there.
class ClosedGround {
public:
    using Contains = std::function<bool(Vector3)>;

    explicit ClosedGround(Contains contains);
    ~ClosedGround();
    ClosedGround(const ClosedGround&) = delete;
    ClosedGround& operator=(const ClosedGround&) = delete;

    static bool IsAt(Vector3 place);

private:
    Contains _contains;
};

}  // namespace game
