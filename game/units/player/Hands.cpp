/*
 * Plays the hero through simulated input: Hands holds buttons, pushes the stick and turns the
 * camera. Way and Dodge only work out directions on the ground, in world axes, which Hands::Push
 * turns into stick positions relative to the camera. Way, Dodge and LookAt keep state between
 * calls, so they are meant to be called again and again.
 */
#include "game/units/player/Hands.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/input/PlayHand.h"
#include "engine/loop/Clock.h"
#include "engine/navigation/Navigation.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/CameraUtility.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/units/IUnit.h"
#include "game/units/animator/DangerIndicator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

// Degrees, positive when looking down: a y of -0.5 gives 30. Expects a unit vector; the clamp
// keeps a rounding error just beyond 1 from giving NaN.
float PitchOf(Vector3 look) { return glm::degrees(std::asin(std::clamp(-look.y, -1.0f, 1.0f))); }

}  // namespace

IUnit& Hero() {
    IUnit* hero = Query::Game().Resolve<IPlayerProvider>()->Player();
    if (hero == nullptr) throw InvalidOperationError("There is no hero yet");
    return *hero;
}

// Down for the first Press seconds of each period: with Every 0.4 and Press 0.2, down at 10.1 s
// and up at 10.3 s. Uses real time, as CloseAd taps while game time stands still.
bool Tap::IsDown(float ahead) const { return std::fmod(Clock::RealTime() + ahead, Every) < Press; }

// Lets go of everything, or the input would stay pressed after this object is gone. Actions stay
// in _held even once released; releasing them again is simpler than tracking them.
Hands::~Hands() {
    if (_isPushing) PushStick(Vector2{0});
    for (const std::string& action : _held) PlayHand::Now().Hold(action, false);
}
void Hands::Hold(const std::string& action, bool isDown) {
    PlayHand::Now().Hold(action, isDown);
    if (isDown && std::ranges::find(_held, action) == _held.end()) _held.push_back(action);
}
void Hands::CloseAd() {
    constexpr Tap Press{0.4f, 0.2f};
    // Time also stops for other windows, and before there are any.
    const bool isAd = Clock::TimeScale() == 0 && Query::Ask("ui Advertisement/closeButton") != "null" &&
                      Query::Ask("ui.active Advertisement/closeButton") == "true";
    // After the ad has gone, _isClosing causes one more call, which releases Back if it was still
    // down. Otherwise Back is left alone.
    if (isAd || _isClosing) Hold("Back", _isClosing = isAd && Press.IsDown());
}
void Hands::Push(Vector2 way) {
    if (Length(way) <= 0.01f) return PushStick(Vector2{0});
    const Vector2 ahead = Normalized(OnGround(CameraUtility::Main()->GetTransform().Forward()));
    const Vector2 direction = Normalized(way);
    // Sideways and forward parts of the way as the camera sees it: facing (0, 1), a way of (1, 0)
    // gives (1, 0), stick to the right. The length of the way doesn't matter.
    PushStick({direction.x * ahead.y - direction.y * ahead.x, Dot(direction, ahead)});
}
void Hands::PushStick(Vector2 value) {
    PlayHand::Now().Push(value);
    _isPushing = value != Vector2{0};
}
// Returns where the target was Delay seconds ago, like a player's reaction time. With a delay of
// 0.2 and places from 1.0, 1.1 and 1.2, a call at 1.35 returns that of 1.1. Until the history is
// long enough, it's the oldest place.
Vector3 Hands::SeenOf(Vector3 place) {
    _seen.push_back({Clock::Time(), place});
    while (_seen.size() > 1 && _seen[1].first <= Clock::Time() - PlayHand::Now().Delay()) _seen.pop_front();
    return _seen.front().second;
}
// Turns by a share of the angle, at most `fastest` degrees a call: 40 degrees off with a share of
// 0.25 and a limit of 5 turns 5. Returns roughly how many metres the look missed by before this
// turn.
float Hands::LookAt(Vector3 place, float share, float fastest) {
    place = SeenOf(place);
    const Transform* eye = CameraUtility::GetCachedCamera();
    const Vector3 look = eye->Forward(), way = place - eye->Position(), wanted = Normalized(way);
    const float up = PitchOf(wanted) - PitchOf(look);
    // Wraps to the shorter way round: from 170 to -170 degrees is 20, not -340.
    const float right =
        std::remainder(glm::degrees(std::atan2(wanted.x, wanted.z) - std::atan2(look.x, look.z)), 360.0f);
    const CameraSensitivity sensitivity = DevelopmentSettings::GetCameraSensitivity();
    const Vector2 turn{std::clamp(right * share, -fastest, fastest), std::clamp(up * share, -fastest, fastest)};
    // Divided by the sensitivity so that the turn comes out in degrees whatever the setting.
    PlayHand::Now().Turn({turn.x / sensitivity.Horizontal, turn.y / sensitivity.Vertical});
    return Length(wanted - look) * Length(way);
}

void Hands::LookAhead() {
    constexpr float Highest = 0, Lowest = 25, Fastest = 2;  // degrees; looking down is positive
    const float pitch = PitchOf(CameraUtility::GetCachedCamera()->Forward());
    // A pitch of 40 is 15 too low, so it rises by 2 a call; between 0 and 25 nothing is turned.
    const float turn = std::clamp(std::clamp(pitch, Highest, Lowest) - pitch, -Fastest, Fastest);
    if (turn != 0) PlayHand::Now().Turn({0, turn / DevelopmentSettings::GetCameraSensitivity().Vertical});
}

Vector2 Way::Next(Vector3 from, Vector3 to) {
    constexpr float StuckAfter = 0.6f, StepsAside = 0.5f, Least = 0.25f;  // s, s, m in that time
    constexpr int Patience = 2, Longest = 6;  // sideways attempts before backing off; longest detour, in StepsAside
    const Vector2 way = Corner(from, to) - OnGround(from);
    const float now = Clock::Time();
    if (now > _checkAt) {
        // An overdue check doesn't count: if nobody called for a while, the old position says
        // nothing about being stuck.
        const bool isStuck = now < _checkAt + StuckAfter && Distance(from, _checked) < Least;
        if (Distance(from, _stuckAt) > Longest) _tries = 0;
        if (isStuck) {
            if (_tries++ == 0) _stuckAt = from;
            // The first three attempts last 0.5 s, the fourth 1 s, and from the eighth on 3 s.
            // Sides alternate.
            _asideUntil = now + StepsAside * static_cast<float>(std::clamp(_tries - Patience, 1, Longest));
            _side = -_side;
        }
        _checked = from;
        _checkAt = isStuck ? _asideUntil + StuckAfter : now + StuckAfter;
    }
    if (now >= _asideUntil) return way;
    const Vector2 aside = Vector2{way.y, -way.x} * _side;
    return _tries > Patience ? aside - way : aside;  // backwards too, to get out of a corner
}
// Keeps a path for half a second, or until the goal has moved over 2 m. Without a path he heads
// straight for the goal.
Vector2 Way::Corner(Vector3 from, Vector3 to) {
    constexpr float Valid = 0.5f, Passed = 0.8f;  // s, m
    if (Clock::Time() > _validUntil || Distance(to, _end) > 2) {
        const NavigationFilter filter = NavMeshUtility::WalkableAndRoadQueryFilter();
        Vector3 start = from, end = to;
        const bool isKnown = Navigation::Nearest(from, 4, filter, start) && Navigation::Nearest(to, 4, filter, end);
        if (!isKnown || Navigation::FindPath(start, end, filter, _corners) == PathState::Invalid) _corners.clear();
        _next = 1;
        _end = to;
        _validUntil = Clock::Time() + Valid;
    }
    while (_next < _corners.size() && Distance(OnGround(_corners[_next]), OnGround(from)) < Passed) ++_next;
    return _next < _corners.size() ? OnGround(_corners[_next]) : OnGround(to);
}

// Adds up the directions away from threatening foes in range, so two on opposite sides cancel out.
Vector2 Dodge::Next(Vector3 at, std::span<IUnit* const> foes) {
    constexpr float Notices = 0.22f, Patience = 1, Range = 2.2f;  // s, s, m
    Vector2 away{0};
    bool isDanger = false;
    for (const IUnit* foe : foes) {
        const auto* sign = foe->Body()->Transform()->Object().GetInChildren<DangerIndicator>(true);
        const Vector2 way = OnGround(at - foe->Body()->Position());
        if (sign == nullptr || sign->Threat() <= 0 || Length(way) > Range) continue;
        isDanger = true;
        away += Normalized(way);
    }
    if (!isDanger) _safeUntil = Clock::Time();
    const float seen = Clock::Time() - _safeUntil;
    // _safeUntil is the last moment without danger. If danger begins at 10 s, he dodges from 10.22
    // to 11, then stops until it has passed once.
    return seen < Notices || seen > Patience ? Vector2{0} : away;
}

}  // namespace game
