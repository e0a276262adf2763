#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// For things that must not come or go before the player's eyes.
struct PictureUtility {
    /// It would be in the picture or right beside it, and not behind a house.
    static bool IsInPicture(Vector3 place);
    /// Somebody who stood there could be made out.
    static bool IsPersonInPicture(Vector3 feet);
};

}  // namespace game
