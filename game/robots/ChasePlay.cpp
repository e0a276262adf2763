// Players on the run from the police, for play scripts. They run and drive using only the stick and buttons, as a
// person would.
#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <limits>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Lifetime.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/program/Script.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/traffic/CarTrafficConfigurations.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/city/traffic/roads/IRoadsSystemService.h"
#include "game/common/Ground.h"
#include "game/common/Kerb.h"
#include "game/common/NavMeshUtility.h"
#include "game/robots/DrivePlay.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/DamageAttribute.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/Hands.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/IUnitStats.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/ICarAI.h"
#include "game/vehicles/ICarPool.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {
namespace {

// Resolves the service anew at each call, so the helpers below keep no service between frames. The
// result is dereferenced at once, so the service must be registered.
template <class Service> Service& The() { return *Query::Game().Resolve<Service>(); }

float DistanceToPolice(Vector3 place) {
    // The search starts at 200, which is also the result when there are no police at all. An
    // officer 250 m away therefore counts the same as none. Heights are left out of the distance.
    float nearest = 200;  // m
    for (const auto& each : The<IPoliceEntityProvider>().EntitySet()) {
        nearest = std::min(nearest, Distance(OnGround(each->Position()), OnGround(place)));
    }
    return nearest;
}

// The base class is used as it is for the styles that don't flee: its Act presses nothing, so the
// hero stands or sits where he is.
class Fugitive {
public:
    virtual ~Fugitive() = default;
    virtual void Act() {}
};

/// On foot: runs to the nearby place farthest from the police, and on from there.
class Runner final : public Fugitive {
public:
    void Act() override {
        constexpr float Valid = 5, Near = 1.2f;  // s, m
        const Vector3 at = Hero().Body()->Position();
        // A refuge is given up after 5 s even if he hasn't reached it, because the police move on
        // meanwhile. As _validUntil starts at 0, the first call chooses one.
        if (Clock::Time() > _validUntil || Distance(OnGround(_refuge), OnGround(at)) < Near) {
            _refuge = FindRefuge(at);
            _validUntil = Clock::Time() + Valid;
        }
        _hands.Push(_way.Next(at, _refuge));
        _hands.Hold("Sprint", true);
    }

private:
    // Tries twelve spots around him, 30 to 55 m away, and returns the one with the highest worth.
    // Spots off the navigation mesh or without a complete path are skipped. If none is left he
    // gets his own position back, and Act searches again in the next frame.
    static Vector3 FindRefuge(Vector3 at) {
        constexpr int Tries = 12;
        const NavigationFilter filter = NavMeshUtility::WalkableAndRoadQueryFilter();
        float best = -std::numeric_limits<float>::max();
        Vector3 refuge = at;
        std::vector<Vector3> corners;
        for (int i = 0; i < Tries; ++i) {
            // Splits the circle into twelve sectors of 30 degrees with one random direction in
            // each, so the tries can't all point the same way. For i = 3 and a random value of 0.5
            // the angle is 105 degrees.
            const float angle = 6.2831853f * (static_cast<float>(i) + Random::Value()) / Tries;
            Vector3 start = at, end = at + Vector3{std::sin(angle), 0, std::cos(angle)} * Random::Range(30.0f, 55.0f);
            if (!Navigation::Nearest(start, 4, filter, start) || !Navigation::Nearest(end, 8, filter, end) ||
                Navigation::FindPath(start, end, filter, corners) != PathState::Complete) {
                continue;
            }
            float length = 0, nearest = DistanceToPolice(end);
            for (std::size_t k = 1; k < corners.size(); ++k) {
                length += Distance(corners[k], corners[k - 1]);
                // Police close to the first 40 m of the path spoil a refuge too, but 20 m less
                // than police at its end. An officer 5 m from a corner limits the value to 25,
                // even if the end itself is 100 m from anybody.
                if (length < 40) nearest = std::min(nearest, 20 + DistanceToPolice(corners[k]));
            }
            // Distance from the police counts in full, a metre of path costs 0.2, and corners add
            // 3 apiece up to 18, since they break the line of sight. With police 60 m away, a path
            // of 50 m and 4 corners, the worth is 60 - 10 + 12 = 62.
            const float worth =
                nearest - length * 0.2f + 3 * static_cast<float>(std::min<std::size_t>(corners.size(), 6));
            if (worth <= best) continue;
            best = worth;
            refuge = end;
        }
        return refuge;
    }

    Hands _hands;
    Way _way;
    Vector3 _refuge{0};
    float _validUntil = 0;  // game time
};

/// Runs until no officer can see him, and then stays put until he is seen again.
class Hider final : public Fugitive {
public:
    void Act() override {
        constexpr float Interval = 0.25f, Sure = 3;  // s, s out of sight, enough to get round another corner
        // Looking may cast a ray for several officers, so it happens about four times a second and
        // not in each frame.
        if (Clock::Time() > _nextLook) {
            _nextLook = Clock::Time() + Interval;
            if (IsSeen()) _seenAt = Clock::Time();
        }
        // A new sighting moves _seenAt forward, so he runs on until 3 s have passed without one.
        if (Clock::Time() < _seenAt + Sure) {
            if (!_runner) _runner.emplace();
            return _runner->Act();
        }
        // Dropping the runner also drops its refuge, so the next run starts with a fresh search
        // from where he is then.
        _runner.reset();
    }

private:
    static bool IsSeen() {
        constexpr float Far = 50;  // m
        const Vector3 eyes = Hero().Body()->Position() + Vector3{0, Hero().Body()->Height(), 0};
        return std::ranges::any_of(The<IPoliceEntityProvider>().EntitySet(), [eyes](const auto& each) {
            // The line goes from the top of the hero's body to a point 1.5 m above the officer's
            // position.
            const Vector3 way = each->Position() + Vector3{0, 1.5f, 0} - eyes;
            RayHit hit;
            // The range is tested first, which saves the ray for distant officers. Only the
            // environment blocks the view: cars and people between them don't hide him. No hit
            // means that he is seen.
            return Length(way) < Far && Physics::Raycast(eyes, Normalized(way), Length(way), MaskOf(Layer::Environment),
                                                         {&hit, 1}, Triggers::Ignore) == 0;
        });
    }

    std::optional<Runner> _runner;
    // Starting as if he had just been seen makes him run for the first 3 s, before any officer is
    // near.
    float _seenAt = Clock::Time(), _nextLook = 0;  // game time
};

/// Drives along the streets, turns away from the police at each crossing and steers round obstacles. When his car
/// burns, he takes another.
class Driver final : public Fugitive {
public:
    // Without a car he goes to find one; the first frame in a car plans a path from there. After
    // that, each frame drops the points he has reached, extends the path, looks for obstacles and
    // turns the result into one stick position.
    void Act() override {
        if (Hero().State()->CurrentVehicle() == nullptr) return TakeCar();
        if (_isOnFoot) Start();
        constexpr Tap Press{1, 0.2f};
        _hands.Hold("LeaveVehicle", IsBurning(Car()) && Press.IsDown());
        // TakeCar uses the same hands and may have left this button held.
        _hands.Hold("Sprint", false);
        const Vector3 at = Car().Position(), ahead = Car().Forward();
        const float speed = Car().SpeedSigned(), now = Clock::Time();
        // He aims at the first point beyond this distance, which grows with speed to keep the
        // steering calm: 6 m when standing or reversing, 15 m at 20 m/s. The loop below leaves at
        // least one point, so front() stays valid.
        const float look = 6 + 0.45f * std::max(speed, 0.0f);
        while (_way.size() > 1 && Distance(OnGround(_way.front()), OnGround(at)) < look) _way.pop_front();
        // 25 points are roughly 100 m of road, enough for SpeedFor to see bends in time. GoOn adds
        // at least one point.
        if (_way.size() < 25) GoOn();
        const Passage passage = PastOthers(at, _way.front(), speed);
        const Vector3 lane = Normalized(Vector3{_way.front().x - at.x, 0, _way.front().z - at.z});
        // (lane.z, 0, -lane.x) is the direction to the right of the lane: for a lane along z it is
        // x. A positive Aside thus moves the aim to the right.
        const Vector3 aim = _way.front() + Vector3{lane.z, 0, -lane.x} * passage.Aside;
        const float aside = SignedAngle({ahead.x, 0, ahead.z}, {aim.x - at.x, 0, aim.z - at.z});
        // Throttle is half the gap to the wanted speed, so a gap of 2 m/s or more gives full
        // throttle or full brake. At 19 m/s with 20 wanted it is 0.5. The lower of the two limits,
        // bends or obstacles, wins.
        const float throttle = Clamp((std::min(SpeedFor(at, ahead, speed), passage.Speed) - speed) * 0.5f, -1.0f, 1.0f);
        const float steering = Clamp(aside / 25, -1.0f, 1.0f);
        if (std::abs(speed) > 1) _lastMoved = now;
        // After 1.2 s without moving he counts as stuck and backs up for 1.5 s. Setting _lastMoved
        // to the end of that time gives him another 1.2 s to get away: if stuck at 10 s he backs
        // until 11.5 s, and can't be found stuck again before 12.7 s while he stands still.
        if (now - _lastMoved > 1.2f) _backsUntil = _lastMoved = now + 1.5f;
        // In reverse the steering is mirrored, so that the nose still swings towards the aim.
        _hands.PushStick(now < _backsUntil ? Vector2(-steering, -1) : Vector2(steering, throttle));
    }

private:
    static constexpr float Step = 4;  // m between two points of the path

    static IVehicle& Car() { return *Hero().State()->CurrentVehicle(); }
    // A car counts as burning below a fifth of its health. One without DestroyableProps never
    // does.
    static bool IsBurning(const IVehicle& car) {
        const auto* body = car.Rigidbody()->Object().Get<DestroyableProps>();
        return body != nullptr && body->CurrentHealthNormalized() < 0.2f;
    }
    // Plans afresh for the car he has just entered, since the old path belongs to another place.
    void Start() {
        _isOnFoot = false;
        _lane = The<IRoadsSystemService>().GetLaneAt(Car().Position(), Car().Forward());
        _way.clear();
        // The path begins 6 m ahead of the car, so that he doesn't turn round for a point beside
        // or behind him.
        AddLane(_lane.GetClosestDistance(Car().Position()) + 6);
        // Otherwise the time spent on foot would count as being stuck, and he would begin by
        // backing up.
        _lastMoved = Clock::Time();
    }
    // Walks to the nearest suitable car within 45 m and presses the button once he is within 3 m
    // of it. While there is no such car, he flees on foot like a Runner.
    void TakeCar() {
        constexpr float Near = 45, Door = 3;  // m
        constexpr Tap Press{1.5f, 0.4f};
        // Makes Act call Start as soon as he sits in the next car.
        _isOnFoot = true;
        const Vector3 at = Hero().Body()->Position();
        const std::vector<CarVehicleController*> cars = CarsWithin(at, Near);
        // The list includes the car itself, at distance 0, so a burning car rules itself out as
        // well as its neighbours within 8 m.
        const auto isSafe = [&](const IVehicle& car) {  // nothing next to it is about to explode
            return std::ranges::none_of(cars, [&](const IVehicle* other) {
                constexpr float Blast = 8;  // m
                return IsBurning(*other) && Distance(other->Position(), car.Position()) < Blast;
            });
        };
        const IVehicle* nearest = nullptr;
        for (const CarVehicleController* car : cars) {
            const bool isNearer =
                nearest == nullptr || Distance(car->Position(), at) < Distance(nearest->Position(), at);
            // isSafe goes through all the cars again, so it comes last and runs only for a car
            // that would be the new nearest.
            if (isNearer && car->IsCorrectRotation() && isSafe(*car)) nearest = car;
        }
        const bool isThere = nearest != nullptr && Distance(nearest->Position(), at) < Door;
        _hands.Hold("LeaveVehicle", isThere && Press.IsDown());
        if (nearest == nullptr) {
            // The runner has hands of its own, so these let go of the stick first.
            _hands.PushStick(Vector2{0});
            return _runner.Act();
        }
        _hands.Push(isThere ? Vector2{0} : _walk.Next(at, nearest->Position()));
        _hands.Hold("Sprint", !isThere);
    }
    // Adds a point for each 4 m of the current lane, then its exit. A road of 10 m from 0 gives
    // points at 0, 4 and 8 and the exit. If from lies beyond the end, the exit is still added, so
    // the path is never left empty.
    void AddLane(float from) {
        for (float at = std::max(from, 0.0f); at < _lane.Road->distance; at += Step) {
            _way.push_back(_lane.GetPointOnLane(at));
        }
        _way.push_back(_lane.GetOutPosition());
    }
    // Extends the path by one crossing and the road behind it. It draws a lane eight times, since
    // the way on depends on the lane, and keeps the connection whose road ends farthest from the
    // police.
    void GoOn() {
        const LaneConnection* best = nullptr;
        // Below any real distance, so that even a road ending right beside an officer is better
        // than no road.
        float farthest = -1;
        for (int i = 0; i < 8; ++i) {
            RoadContext lane = _lane;
            lane.CurrentLane = Random::Range(0, std::max(_lane.ForwardLanesCount(), 1));
            const LaneConnection* next = The<IRoadsSystemService>().GetConnectionToNextRoad(lane);
            if (next == nullptr) continue;
            // Measured at the end of the next road where he would leave it, not at the one where
            // he enters.
            const float away = DistanceToPolice(next->InRoad().GetCapPosition(!next->inRoadFirstPointConnected));
            if (away <= farthest) continue;
            farthest = away;
            best = next;
        }
        if (best == nullptr) {  // a dead end: turn back
            _lane = {_lane.Road, !_lane.ForwardDirection, 0};
            return AddLane(0);
        }
        // Adds points at a quarter, half and three quarters of the connection. Its two ends are
        // covered by the exit of the old lane and the start of the new one.
        for (float share = 0.25f; share < 1; share += 0.25f) _way.push_back(best->GetPositionOnConnection(share));
        _lane = {&best->InRoad(), best->inRoadFirstPointConnected, 0};  // avoids things standing at the kerb
        AddLane(0);
    }
    float SpeedFor(Vector3 at, Vector3 ahead, float speed) const {
        constexpr float Fastest = 32, InBends = 9;  // m/s
        // The distance he looks ahead grows with the square of the speed, as braking distance
        // does: 10 m when standing, 58 m at 24 m/s.
        const float sight = 10 + speed * speed / 12;
        float sharpest = 0;
        for (const Vector3& point : _way) {
            const Vector3 way{point.x - at.x, 0, point.z - at.z};
            if (Length(way) > sight) break;
            // The angle is taken between the car's heading and the direction to the point, so a
            // car standing askew to its lane slows down as well.
            sharpest = std::max(sharpest, std::abs(SignedAngle({ahead.x, 0, ahead.z}, way)));
        }
        // Up to 8 degrees he may go at full speed, from 38 degrees on at 9 m/s, and in between the
        // limit falls evenly: 23 degrees give 20.5 m/s.
        return Lerp(Fastest, InBends, Clamp01((sharpest - 8) / 30));
    }
    struct Passage {
        float Aside = 0;     // m to the right
        // The large default means no limit: Act takes the minimum of this and the speed for bends.
        float Speed = 1000;  // m/s, of whatever is still in the way there
    };
    /// Steers past whatever is in the way, on the side with the longest free stretch.
    static Passage PastOthers(Vector3 at, Vector3 aim, float speed) {
        constexpr float Width = 2.3f, Shortest = 14;  // m
        const Vector3 way = Normalized(Vector3{aim.x - at.x, 0, aim.z - at.z}), right{way.z, 0, -way.x};
        // Looks 14 m ahead when standing and 28 m at 14 m/s. A passage with nothing in it counts
        // as free for this whole length.
        const float sight = Shortest + speed * speed / 14;
        Passage best;
        float freest = -1;
        // Straight on comes first, because the test at the end of the loop favours what was found
        // earlier. The right side is tried before the left.
        for (const float aside : {0.0f, 3.4f, -3.4f, 6.5f, -6.5f}) {
            constexpr float Half = 1;  // m
            constexpr std::uint32_t Solid = MaskOf(Layer::Environment, Layer::Car, Layer::Destroyable);
            RayHit hit;
            // Starts 3.5 m ahead, so that the cast doesn't begin in the middle of his own car, and
            // 1.3 m up, so that a sphere of 1 m radius stays 0.3 m above the level of his
            // position.
            const Vector3 start = at + Vector3{0, 1.3f, 0} + right * aside + way * 3.5f;
            Passage passage{.Aside = aside};
            float isFree = sight;
            if (Physics::SphereCast(start, Half, way, sight, Solid, {&hit, 1}, Triggers::Ignore) > 0) {
                isFree = hit.Distance;
                // The speed from which he can brake at 5 m/s² and have about 2 m left, plus 1 m/s.
                // An obstacle at 12 m gives sqrt(10 * 10) + 1 = 11 m/s.
                passage.Speed = std::sqrt(10 * std::max(hit.Distance - 2, 0.0f)) + 1;
            }
            // Traffic cars are looked at again one by one, because the cast tells where they are
            // but not how fast they move.
            for (ICarAI* car : The<ICarTrafficService>().TrafficCars()) {
                const Vector3 other = car->State().Position() - at;
                const float front = Dot(other, way), side = Dot(other, right) - aside;
                // Leaves out cars behind or level with him, which covers his own at distance 0,
                // those beyond what already blocks this passage, and those more than 2.3 m to its
                // side.
                if (front < 2 || front > isFree || std::abs(side) > Width) continue;
                // Only the part of the speed along his way counts: a car coming towards him at 10
                // m/s gives -10, one crossing at a right angle gives 0.
                const float others = Dot(car->State().CurrentCar->Forward(), way) * car->State().Velocity();
                // A car that draws away from him is no obstacle.
                if (others > speed) continue;
                // The gap to an oncoming car closes faster, so it counts a third: 30 m are taken
                // as 10 m.
                isFree = others < -1 ? front / 3 : front;  // coming towards him
                // He may be faster than the car ahead by what he can brake off before he is 7 m
                // behind it. For a car 17 m ahead doing 5 m/s this is 5 + sqrt(10 * 10) = 15 m/s.
                passage.Speed = std::max(others, 0.0f) + std::sqrt(10 * std::max(front - Shortest / 2, 0.0f));
            }
            // Moving aside must gain more than 3 m over the best so far, or he would swerve
            // between nearly equal passages. With 12 m free straight on, 14 m on the right isn't
            // enough but 16 m is.
            if (isFree <= freest + (aside == 0 ? 0.0f : 3.0f)) continue;
            freest = isFree;
            best = passage;
        }
        // He keeps creeping forward even if all passages are blocked.
        best.Speed = std::max(best.Speed, 3.0f);
        return best;
    }

    RoadContext _lane;
    std::deque<Vector3> _way;
    Hands _hands;
    Way _walk;
    Runner _runner;  // while there is no car nearby
    bool _isOnFoot = true;
    float _lastMoved = Clock::Time(), _backsUntil = 0;  // game time
};

// A style is chosen by name in the script. HasCar decides whether he begins in a car, Flees
// whether he presses any controls.
struct ChaseStyle {
    std::string_view Name;
    bool HasCar, Flees;
};
constexpr std::array Styles{ChaseStyle{"stand", false, false}, ChaseStyle{"run", false, true},
                            ChaseStyle{"hide", false, true}, ChaseStyle{"sit", true, false},
                            ChaseStyle{"drive", true, true}};

/// Results of the chases in one style that began with a given number of stars.
struct ChasesAnswer {
    DESCRIBED(ChasesAnswer)
    std::string style;
    int stars = 0, chases = 0;
    int caught = 0;  // overpowered by hand
    // Ends other than by hand or by shot, such as in a crash, count as wrecked.
    int shot = 0, wrecked = 0, escaped = 0;
    int open = 0;         // not over after the time limit
    float seconds = 0;    // average length
    int came = 0;         // chases in which any police came for him
    // Chases in which nobody came that close enter this average with the full time limit of 150 s.
    float firstSeen = 0;  // s, on average, until police were within 30 m
    int cars = 0;         // chases in which a patrol car came that close
    // Averaged only over the chases counted in cars, unlike firstSeen.
    float carSeen = 0;    // s, on average, until one did
    // Totals for all patrol cars pursuing him, over all chases:
    float driven = 0, onPavement = 0;        // m
    int poles = 0, traffic = 0, people = 0;  // things they ran into
    int eachOther = 0;                       // times two of them touched, however gently
    int rammed = 0;                          // times they hit the hero's car
    float stood = 0;                         // s, summed over cars, standing still far from him
    float near = 0;                          // s, summed over cars, within 10 m of him
};
DESCRIBE(ChasesAnswer, style, stars, chases, caught, shot, wrecked, escaped, open, seconds, came, firstSeen, cars,
         carSeen, driven, onPavement, poles, traffic, people, eachOther, rammed, stood, near)
std::vector<ChasesAnswer> s_chases;

/// Measures how well the patrol cars pursuing the hero drive.
class PatrolWatch final : public Lifetime {
public:
    // Look must run once per frame, because it adds up distances and times from the length of the
    // frame. Collisions arrive separately through OnCollision, and both write into the same
    // record.
    explicit PatrolWatch(ChasesAnswer& record) : _record(record) {}
    void Look() {
        for (ICarAI* ai : The<ICarVehicleProvider>().CarVehicles().Items()) {
            CarState& state = ai->State();
            // Parked patrol cars and those on other errands would blur the totals.
            if (!state.HasPursuedUnit() || !state.CurrentCar->VehicleSeatSystem()->HasDriver()) continue;
            // insert reports true only the first time, so a car is subscribed to once. A second
            // handler on the same car would get the same collisions again.
            if (_known.insert(ai).second) state.CurrentCar->OnVehicleCollision().Add({this, &PatrolWatch::OnCollision});
            const float way = state.Velocity() * Clock::Delta();
            _record.driven += way;
            constexpr float Standing = 1, Far = 30, Near = 10;  // m/s, m, m
            const float distance = Distance(state.Position(), Hero().Body()->Position());
            if (state.Velocity() < Standing && distance > Far) _record.stood += Clock::Delta();
            if (distance < Near) _record.near += Clock::Delta();
            if (IsOnPavement(state.Position())) _record.onPavement += way;
        }
    }

private:
    static bool IsOnPavement(Vector3 at) {
        const std::optional<float> ground = GroundAt(at);
        // Where no ground is found, the car doesn't count as being on the pavement.
        return ground && !Kerb::IsOnRoadway(*ground);
    }
    void OnCollision(IVehicle* vehicle, const Contact& contact) {
        constexpr float Felt = 2, Pause = 1;  // m/s, s
        // Its officers are getting out, or the hero has taken it.
        if (!vehicle->VehicleSeatSystem()->HasDriver() || vehicle == Hero().State()->CurrentVehicle()) return;
        const bool isTraffic = contact.Other->Object().Layer() == static_cast<int>(Layer::Car);
        // The hero's car is handled before the other kinds and returns, so that ramming him isn't
        // counted as hitting traffic.
        if (isTraffic && contact.OtherBody != nullptr && Hero().State()->InVehicle() &&
            contact.OtherBody == Hero().State()->CurrentVehicle()->Rigidbody()) {
            if (Length(contact.RelativeVelocity) > Felt && Clock::Time() - _lastRam > Pause) ++_record.rammed;
            // Set at each touch, even a gentle one, so a long scrape is one ram: touches at 0, 0.8
            // and 1.6 s count once.
            _lastRam = Clock::Time();
            return;
        }
        ICarAI* other = contact.OtherBody == nullptr ? nullptr : contact.OtherBody->Object().Get<ICarAI>();
        if (other != nullptr && _known.contains(other) && vehicle->Speed() > Felt) {
            // All patrol cars share this time, so when both cars report the same touch it counts
            // once.
            if (Clock::Time() - _lastPatrol > Pause) ++_record.eachOther;
            _lastPatrol = Clock::Time();
        }
        const int layer = contact.Other->Object().Layer();
        const bool isPerson = layer == static_cast<int>(Layer::Ragdoll) || layer == static_cast<int>(Layer::Unit);
        // A surface whose normal points mostly upwards, within about 45 degrees, is something the
        // car drives on and not a pole.
        const bool isGround = !contact.Points.empty() && contact.Points.front().Normal.y > 0.7f;
        // Each kind has its own pause, so hitting a pole doesn't hide a person hit right after it.
        float& last = isTraffic ? _lastCar : isPerson ? _lastPerson : _lastPole;
        if (Length(contact.RelativeVelocity) < Felt || isGround || Clock::Time() - last < Pause) return;
        // Set only when a hit is counted, unlike _lastRam: hits on one kind at 0, 0.8 and 1.6 s
        // count twice.
        last = Clock::Time();
        ++(isTraffic ? _record.traffic : isPerson ? _record.people : _record.poles);
    }

    ChasesAnswer& _record;
    std::set<const ICarAI*> _known;
    float _lastCar = -1, _lastPerson = -1, _lastPole = -1, _lastPatrol = -1, _lastRam = -1;  // game time
};

// Returns the one record for this style and number of stars, and adds it if it is new. Adding may
// move the others in memory, so a reference holds only until the next new record; ChaseOnce asks
// for it anew in each chase.
ChasesAnswer& RecordOf(const ChaseStyle& style, int stars) {
    for (ChasesAnswer& each : s_chases) {
        if (each.style == style.Name && each.stars == stars) return each;
    }
    s_chases.push_back({.style = std::string(style.Name), .stars = stars});
    return s_chases.back();
}
const Query s_table{"chases", "how all chases went, by style and stars",
                    +[](IObjectResolver&, std::string_view) { return s_chases; }};
/// For one style and number of stars: until "chaseEnds.shot stand 1" 0 0.
ChasesAnswer DescribeEnds(IObjectResolver&, std::string_view which) {
    for (const ChasesAnswer& each : s_chases) {
        // The key must match exactly: the style, one space and the number, as in "drive 3".
        if (each.style + " " + std::to_string(each.stars) == which) return each;
    }
    throw ArgumentError("There was no chase \"" + std::string(which) + "\"");
}
const Query s_ends{"chaseEnds", "how the chases of one style went, such as: stand 1", &DescribeEnds};

// Dying counts as beaten too, so a chase ends at once and not only when he is dead.
bool IsBeaten() {
    return Hero().State()->IsDead() || UnitAttributesUtility::HasAttribute(&Hero(), UnitAttributesUtility::Dying);
}

const CarConfiguration& KindOf(const std::string& car) {
    for (const auto& hours : The<ICarTrafficConfigurations>().CarsByTimeOfDay()) {
        for (const CarConfiguration* each : hours.Cars) {
            // Scripts leave out the prefix: SportsCar finds the prefab TrafficSportsCar. The first
            // match at any time of day is taken.
            if (each->prefab->Name() == "Traffic" + car) return *each;
        }
    }
    throw ArgumentError("The traffic has no \"" + car + "\"");
}

/// Starts somewhere in the city at full health, in a traffic car such as SportsCar if one is named.
Task<> Begin(std::string car) {
    const RoadContext lane = The<IRoadsSystemService>().GetRandomRoadAndLane();
    const float middle = lane.Road->distance / 2;
    const Vector3 place = lane.GetPointOnLane(middle);
    Vector3 pavement = place;
    Navigation::Nearest(place, 30, NavMeshUtility::WalkableQueryFilter(), pavement);
    // The chase before may have left him in a car, and he has to be out of it before he is moved.
    UnitVehicleUtility::TryLeaveVehicle(&Hero());
    UnitUtils::TeleportTo(&Hero(), pavement, {1, 0, 0, 0});
    Hero().State()->SetHealth(Hero().State()->HealthLimit().Value());
    co_await Seconds{6};
    if (car.empty()) co_return;
    // The direction from the middle of the lane to a point 1 m further on, so that the car faces
    // the way its lane runs.
    const Vector3 ahead = lane.GetPointOnLane(middle + 1) - place;
    ICarAI* ai = The<ICarPool>().Retrieve(KindOf(car), place + Vector3{0, 0.3f, 0}, LookRotation(Normalized(ahead)));
    ai->Initialize(0);
    ai->UpdateAI();
    UnitVehicleUtility::SitToVehicle(&Hero(), ai->State().CurrentCar, false);
    co_await Seconds{1};
}

bool IsWanted() { return The<ICrimeStarsSystem>().CurrentStarsAmount().Value() > 0; }

std::unique_ptr<Fugitive> FugitiveOf(const ChaseStyle& style) {
    if (!style.Flees) return std::make_unique<Fugitive>();
    if (style.HasCar) return std::make_unique<Driver>();
    // The styles run and hide have the same flags, so only the name tells them apart.
    if (style.Name == "hide") return std::make_unique<Hider>();
    return std::make_unique<Runner>();
}

/// When the police first came close to him.
struct FirstSeen {
    float Any = -1, Car = -1;  // s after the chase began; -1: never

    std::string Describe() const {
        if (Any < 0) return "nobody came";
        // Officers riding in a car can come within 30 m slightly before the car's own position
        // does. If Any is 12 and Car 12.3, it was a car; if Car is 15, an officer on foot was
        // first.
        const bool isInCar = Car >= 0 && Car - Any < 1;  // they don't sit in its middle
        return std::string(isInCar ? "a car" : "an officer") + " came after " + std::to_string(std::lround(Any)) + " s";
    }

    void Look(float seconds) {
        constexpr float Near = 30;  // m
        const Vector3 at = Hero().Body()->Position();
        if (Any < 0 && DistanceToPolice(at) < Near) Any = seconds;
        for (const auto& each : The<IPoliceEntityProvider>().EntitySet()) {
            PoliceWaveCompositionConfig counts;
            // CountsIn returns a reference to one of the members of counts, and its address tells
            // which kind this is. The numbers in counts don't matter.
            const bool isCar = &each->CountsIn(counts) == &counts.carsConfig;
            if (Car < 0 && isCar && Distance(each->Position(), at) < Near) Car = seconds;
        }
    }
};

/// Counts how the chase ended, and returns the name of that ending.
std::string CountEnd(ChasesAnswer& record) {
    const auto count = [](int& chases, std::string end) {
        ++chases;
        return end;
    };
    // He is alive, so ChaseOnce stopped either because the stars were gone or, if he still has
    // some, because time ran out.
    if (!IsBeaten()) return IsWanted() ? count(record.open, "open") : count(record.escaped, "escaped");
    const auto& hit = Hero().Stats()->LastHit().damage;
    // ChaseOnce clears the last hit at the start, so having none means that he was beaten without
    // one.
    if (hit == nullptr) return count(record.wrecked, "wrecked");
    if (DamageAttributesUtility::HasAttribute(*hit, DamageAttributesUtility::Melee)) {
        return count(record.caught, "caught");
    }
    if (DamageAttributesUtility::HasAttribute(*hit, DamageAttributesUtility::Ranged)) return count(record.shot, "shot");
    std::string end = "wrecked";
    // The kinds of damage go only into the name for the log; the count is the same as for a plain
    // wreck.
    for (const DamageAttribute& kind : hit->data.Attributes) end += " " + std::string(kind.Name());
    return count(record.wrecked, end);
}

Task<> ChaseOnce(const ChaseStyle* style, int stars, std::string car) {
    constexpr float Longest = 150;  // s
    co_await Begin(style->HasCar ? car : "");
    std::unique_ptr<Fugitive> fugitive = FugitiveOf(*style);
    // Has to come before the loop, which ends as soon as he isn't wanted.
    The<ICrimeStarsCheatService>().SetTotalCrime(The<ICrimeStarsConfigurations>().GetCrimeForStarsAmount(stars));
    // A hit from an earlier chase would otherwise decide how CountEnd names this one.
    Hero().Stats()->SetLastHit({});
    const float start = Clock::Time();
    FirstSeen seen;
    ChasesAnswer& record = RecordOf(*style, stars);
    const auto patrols = MakeShared<PatrolWatch>(record);
    while (!IsBeaten() && IsWanted() && Clock::Time() < start + Longest) {
        fugitive->Act();
        co_await EndOfFrame{};
        seen.Look(Clock::Time() - start);
        patrols->Look();
    }
    fugitive.reset();
    // Averages are updated in place: moving the old one by 1/n towards the new value gives the
    // mean of n. After one chase of 60 s, a second of 90 s gives 60 + 30 / 2 = 75.
    const float seconds = Clock::Time() - start, mean = 1 / static_cast<float>(++record.chases);
    record.seconds = Lerp(record.seconds, seconds, mean);
    // If he was beaten, somebody is taken to have come, even if nobody was within 30 m.
    const bool hasAnybodyCome = seen.Any >= 0 || IsBeaten();
    record.came += hasAnybodyCome;
    record.firstSeen = Lerp(record.firstSeen, seen.Any < 0 ? Longest : seen.Any, mean);
    if (seen.Car >= 0) record.carSeen = Lerp(record.carSeen, seen.Car, 1 / static_cast<float>(++record.cars));
    const std::string end = CountEnd(record);
    Log::Info("Chase " + record.style + " " + std::to_string(stars) + ": " + end + " after " +
              std::to_string(std::lround(seconds)) + " s, " + seen.Describe() + ", health " +
              std::to_string(Hero().State()->Health().Value()));
}

Task<> Chase(ScriptArguments arguments) {
    const auto* style = std::ranges::find(Styles, std::string_view(arguments.Text(0)), &ChaseStyle::Name);
    if (style == Styles.end()) throw ArgumentError("Nobody flees like \"" + arguments.Text(0) + "\"");
    const std::string car = arguments.Count() > 3 ? arguments.Text(3) : "SaloonCar";
    for (int left = static_cast<int>(arguments.Number(2, 1)); left > 0; --left) {
        co_await ChaseOnce(style, static_cast<int>(arguments.Number(1)), car);
        // Must be asked before the wait below, after which it is false in any case.
        const bool isRevived = IsBeaten();
        while (IsBeaten()) co_await EndOfFrame{};
        // Clears the stars that an open chase leaves behind, so that the police don't go on into
        // the next one.
        The<ICrimeStarsSystem>().Reset();
        co_await Seconds{isRevived ? 4.0f : 1.0f};  // the game shows where he starts again
    }
}
const ScriptStep s_chase{"chase", "stand|run|hide|sit|drive STARS [CHASES [CAR]]",
                         "sets the police on the hero somewhere in the city, until it is over", &Chase};

// Drives like the style drive but sets no stars, and ends early if he is beaten. If the car starts
// to burn, the Driver changes to another on the way.
Task<> Cruise(ScriptArguments arguments) {
    if (!Hero().State()->InVehicle()) throw InvalidOperationError("The hero isn't in a car");
    Driver driver;
    for (const float end = Clock::Time() + arguments.Number(0); Clock::Time() < end && !IsBeaten();) {
        driver.Act();
        co_await EndOfFrame{};
    }
}
const ScriptStep s_cruise{"cruise", "SECONDS", "the hero drives about in the car he is in", &Cruise};

}  // namespace
}  // namespace game
