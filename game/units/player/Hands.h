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

/// The hero of a play script. An error: there is none yet.
IUnit& Hero();

/// A button that is pressed again and again:  hands.Hold("Attack", isNear && Blow.IsDown());
struct Tap {
    float Every, Press;                  // s from one press to the next, and of one
    bool IsDown(float ahead = 0) const;  // now, or so many seconds later; by real time, as some windows stop the game
};

/// A player's two hands in play scripts: they have stick, mouse and buttons, or a phone's screen, and nothing else.
/// Nothing stays pressed once they are gone.
class Hands {
public:
    Hands() = default;
    Hands(const Hands&) = delete;
    Hands& operator=(const Hands&) = delete;
    ~Hands();

    void Hold(const std::string& action, bool isDown);
    void CloseAd();  // once it lets itself be closed
    /// The stick, towards a place of the world as the camera stands; zero lets it go.
    void Push(Vector2 way);
    void PushStick(Vector2 value);
    /// With the mouse, by that share of the way in each frame, and so many degrees at most: as quickly as a hand does
    /// it. Returns how far the crosshair is from the place, in metres there.
    float LookAt(Vector3 place, float share = 0.35f, float fastest = 6);

private:
    Vector3 SeenOf(Vector3 place);  // where it was when what the hand does now was decided

    std::vector<std::string> _held;
    std::deque<std::pair<float, Vector3>> _seen;  // game time
    bool _isPushing = false, _isClosing = false;
};

/// The way over pavements and streets, looked for anew now and then; round what it didn't know.
class Way {
public:
    Vector2 Next(Vector3 from, Vector3 to);  // in which direction to go

private:
    Vector2 Corner(Vector3 from, Vector3 to);

    std::vector<Vector3> _corners;
    std::size_t _next = 0;
    Vector3 _end{0};
    float _validUntil = -1;  // game time
    Vector3 _checked{0}, _stuckAt{0};
    int _tries = 0;                         // to get away from there
    float _checkAt = -1, _asideUntil = -1;  // game time
    float _side = 1;
};

/// Steps out of blows that can be seen coming.
class Dodge {
public:
    /// Away from whoever draws back, once that can be noticed, until the blow has gone into the air. Zero: no danger.
    Vector2 Next(Vector3 at, std::span<IUnit* const> foes);

private:
    float _safeUntil = 0;  // game time
};

}  // namespace game
