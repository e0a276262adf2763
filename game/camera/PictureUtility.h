#pragma once
#include <utility>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// For things that must not come or go before the player's eyes.
struct PictureUtility {
    /// It would be in the picture or right beside it, and not behind a house.
    static bool IsInPicture(Vector3 place);
    /// Somebody who stood there could be made out.
    static bool IsPersonInPicture(Vector3 feet);

    /// As long as one is there nothing is in the picture: a window covers it.
    class Covered {
    public:
        explicit Covered(bool isCovered) : _before(std::exchange(s_isCovered, isCovered)) {}
        ~Covered() { s_isCovered = _before; }

    private:
        bool _before;
    };

private:
    inline static bool s_isCovered = false;
};

}  // namespace game
