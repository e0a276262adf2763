#pragma once
#include <deque>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IUnit;

/// The hero of a play script. Throws if there is none yet.
IUnit& Hero();

/// A button that is pressed repeatedly:  hands.Hold("Attack", isNear && Blow.IsDown());
struct Tap {
    float Every, Press;                  // s between the starts of two presses, and the length of one
    bool IsDown(float ahead = 0) const;  // now, or `ahead` seconds later; in real time, as some windows stop the game
};

/// A player's two hands in play scripts: they only have a stick, a mouse and buttons, or a phone's screen. Everything
/// is released when they are destroyed.
class Hands {
public:
    Hands() = default;
    Hands(const Hands&) = delete;
    Hands& operator=(const Hands&) = delete;
    ~Hands();

    void Hold(const std::string& action, bool isDown);
    void CloseAd();  // as soon as that is possible
    /// Pushes the stick towards a direction in the world, as seen by the camera; zero releases it.
    void Push(Vector2 way);
    void PushStick(Vector2 value);
    /// Turns the camera with the mouse by a share of the remaining angle each frame, at most `fastest` degrees, about
    /// as quickly as a real hand. Returns how far the crosshair is from the place, in metres at that distance.
    float LookAt(Vector3 place, float share = 0.35f, float fastest = 6);
    void LookAhead();  // stops looking at the sky or the ground, as after a fight

private:
    Vector3 SeenOf(Vector3 place);  // where the place was one reaction time ago

    std::vector<std::string> _held;
    std::deque<std::pair<float, Vector3>> _seen;  // game time
    bool _isPushing = false, _isClosing = false;
};

/// A path along pavements and streets that is updated regularly, and steps round unexpected obstacles.
class Way {
public:
    Vector2 Next(Vector3 from, Vector3 to);  // the direction to walk in

private:
    Vector2 Corner(Vector3 from, Vector3 to);

    std::vector<Vector3> _corners;
    std::size_t _next = 0;
    Vector3 _end{0};
    float _validUntil = -1;  // game time
    Vector3 _checked{0}, _stuckAt{0};
    int _tries = 0;                         // attempts to get away from there
    float _checkAt = -1, _asideUntil = -1;  // game time
    float _side = 1;
};

/// Steps out of the way of blows that can be seen coming.
class Dodge {
public:
    /// Away from anyone about to strike, after a short reaction time, until the blow has missed. Zero: no danger.
    Vector2 Next(Vector3 at, std::span<IUnit* const> foes);

private:
    float _safeUntil = 0;  // game time
};

}  // namespace game
