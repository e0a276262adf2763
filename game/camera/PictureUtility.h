#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// For things that mustn't appear or disappear in front of the player's eyes.
struct PictureUtility {
    /// Whether this place is in the picture or just beside it, and not behind a house.
    static bool IsInPicture(Vector3 place);
    /// Whether somebody standing there could be made out.
    static bool IsPersonInPicture(Vector3 feet);
};

}  // namespace game
