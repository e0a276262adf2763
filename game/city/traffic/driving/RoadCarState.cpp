#include "game/city/traffic/driving/RoadCarState.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/roads/IRoadsSystemService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/Zebras.h"

namespace game {
namespace {

constexpr float SlightlyTooFast = 0.8f;  // m/s: beyond this it brakes fully
constexpr float SharpTurn = 80;          // degrees
constexpr float HornPatience = 1.5f;     // s
constexpr Vector2 HornPauses{3, 6};      // s

}  // namespace

void RoadCarState::Enter() {
    State.Way = this;
    State.FreeWay = LongWay;
    Ahead = {};
    People = {};
    _isHeld = _brakesHard = false;
    _heldSince = -1;
    if (State.NextLaneConnection != nullptr) Crossing.Follow(*State.NextLaneConnection);
}
void RoadCarState::Exit() {
    State.Way = nullptr;
    State.PassesFor = 0;
    State.CurrentSignal = SignalType::None;
    AbstractCarState::Exit();
}

float RoadCarState::TurnSpeed() const {
    if (State.NextLaneConnection == nullptr) return Configuration.turnMaxSpeed;
    const LaneConnection& way = *State.NextLaneConnection;
    const float angle = Angle(Flat(way.GetOutDirection()), Flat(way.GetInDirection()));
    return Lerp(Configuration.maxSpeed, Configuration.turnMaxSpeed, angle / SharpTurn);
}

bool RoadCarState::GoesRound(float place) const {
    return State.Detour.Aside != 0 && place < State.Detour.Until + PullOutWay;
}
void RoadCarState::KeepDetour(float length) {
    const Detour open = State.Detour;
    State.Detour = GoesRound(length) ? Detour{open.Aside, open.From - length, open.Until - length} : Detour{};
}
Vector3 RoadCarState::Beside(Vector3 point, Vector3 next, float at) const {
    const Detour& detour = State.Detour;
    if (detour.Aside == 0) return point;
    const Vector3 along = Normalized(next - point);
    const float share =
        std::min(Clamp01((at - detour.From) / PullOutWay), Clamp01((detour.Until - at) / PullOutWay + 1));
    return point + Vector3{along.z, 0, -along.x} * (detour.Aside * share);
}

void RoadCarState::LimitSpeed(SpeedLimit limit, bool isOnCrossing) {
    constexpr float Reach = 7, RoomToPass = 11;  // m
    const bool waited = !isOnCrossing && PersonWaitTime > driving::PatienceWithPeople;
    People = Sight.LookForPeople(waited ? RoomToPass : Reach);
    // Once a driver has backed out, he doesn't drive up to that person again: he waits until there is a way round.
    // On a crossing he would be in the way of everybody.
    if (waited && !IsForced() && State.Detour.Aside == 0 && People.Room < RoomToPass) People.Speed = 0;
    limit.Take(People.Speed, "person");
    State.CachedMaxVelocity = limit;
    _isHeld = limit.Speed < driving::HoldingSpeed;
    _brakesHard = State.Velocity() > limit.Speed + SlightlyTooFast;
    Hoot(People.Speed < driving::HoldingSpeed && (waited || State.Velocity() < 1));
    // With more room it can get round him.
    constexpr float RoomToSwerve = 4.5f;  // m
    const bool hasWaited = PersonWaitTime > (State.IsFleeing() ? 0 : driving::PatienceWithPeople);
    if (hasWaited && People.Room < RoomToSwerve && !State.WaitsForLight) BackOut();
}
// Hoots at people standing or parked in its lane. People on a zebra crossing have every right to be there.
void RoadCarState::Hoot(bool isHeldByPerson) {
    constexpr float Walking = 0.3f;  // m/s
    const float now = Clock::Time();
    const IUnitBody* body = isHeldByPerson ? People.Nearest->Body() : nullptr;
    const bool isInLane =
        body != nullptr && (Length(body->Velocity()) < Walking || Zebras::At(body->Position()) == nullptr);
    if (!isInLane && !(WaitsForParked && State.Velocity() < 1)) {
        _heldSince = -1;
        PersonWaitTime = 0;
        return;
    }
    if (_heldSince < 0) {
        _heldSince = now;
        _nextHorn = now + HornPatience;
    }
    PersonWaitTime = isInLane ? now - _heldSince : 0;
    if (now < _nextHorn) return;
    GlobalAudioPlayer::PlaySFXAtPosition("CarHorn", State.Position());
    _nextHorn = now + Random::Range(HornPauses.x, HornPauses.y);
}

}  // namespace game
