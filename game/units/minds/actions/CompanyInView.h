#pragma once
#include <optional>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Where somebody who walks with the player has to stand, so that the picture shows both: beside him, neither over his
/// back nor between him and the camera.
struct CompanyInView {
    static bool IsWellPlaced(Vector3 eye, Vector3 player, Vector3 companion);
    /// Nothing if he is hemmed in.
    static std::optional<Vector3> FindPlace(Vector3 eye, Vector3 player, Vector3 companion);
    /// On the way, when following him: the companion passes this place instead of his back.
    static Vector3 WayPast(Vector3 eye, Vector3 player, Vector3 companion);
};

}  // namespace game
