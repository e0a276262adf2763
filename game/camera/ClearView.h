#pragma once
#include "engine/base/Vector.h"

namespace engine {
class Camera;
}

namespace game {
using namespace engine;

class IUnit;

/// While the player stands, and leaves the camera alone, it turns round him if a wall or something else large beside
/// the lens fills the picture, or if foes hide him. It turns once, then rests: a camera that keeps turning makes one
/// dizzy.
class ClearView {
public:
    /// Degrees to turn in this frame.
    float Turn(const IUnit& player, bool isTurnedByHand, float seconds);
    /// Degrees to turn in all for a clearer view; 0: this one is clear, or nothing helps.
    static float FindTurn(const Camera& camera);

private:
    static bool IsWanted(const IUnit& player);

    float _still = 0;       // s for which the player has left it and the stick alone
    float _restsUntil = 0;  // s, game time
    float _left = 0;        // degrees still to turn
    float _speed = 0;       // degrees/s
};

}  // namespace game
