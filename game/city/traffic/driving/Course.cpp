#include "game/city/traffic/driving/Course.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "game/city/traffic/driving/CarState.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/vehicles/IVehicle.h"

namespace game {

using namespace driving;

Course::Course(const CarState& car, const CarConfiguration& configuration, std::span<const Vector2> points)
    : _speed(std::max(car.Velocity(), StartingSpeed)) {
    constexpr float FullTurn = 2.1f, FullTurnSpeed = 10;  // radians/s at full lock, from this speed on, m/s
    constexpr float Anchor = 1.3f, RearAxle = 1.35f;      // m from its middle: where it steers from, where it turns
    constexpr float Reach = 3, ReachTime = 0.5f;          // m and s to a point, from where it steers for the next one
    Place place{OnGround(car.Position()), Normalized(OnGround(car.CurrentCar->Forward()))};
    const float turn = FullTurn * std::min(_speed / FullTurnSpeed, 1.0f) * Step;
    const float reach = Reach + _speed * ReachTime;
    std::size_t next = 0;
    while (_count < _places.size()) {
        _places[_count++] = place;
        Vector2 way = points[next] - place.Middle;
        while (next + 1 < points.size() && SquaredLength(way) < reach * reach) way = points[++next] - place.Middle;
        if (SquaredLength(way) < Reach * Reach) break;
        const Vector2 right{place.Ahead.y, -place.Ahead.x};
        const Vector2 direction = Normalized(way - place.Ahead * Anchor);
        float lateral = Dot(direction, right);
        if (Dot(direction, place.Ahead) < 0) lateral = lateral < 0 ? -1.0f : 1.0f;
        const float angle = Clamp(configuration.steerCurve.Evaluate(lateral), -1.0f, 1.0f) * turn;
        const Vector2 ahead = place.Ahead * std::cos(angle) + right * std::sin(angle);
        place.Middle += (ahead - place.Ahead) * RearAxle + ahead * (_speed * Step);
        place.Ahead = ahead;
    }
}

bool Course::IsFar(Vector2 place, float speed) const {
    const float reach = (_speed + speed) * Step * static_cast<float>(_count) + 2 * CarLength;
    return SquaredLength(place - _places[0].Middle) > reach * reach;
}
float Course::GapAt(Care care) const {
    constexpr float PerSpeed = 0.03f;  // s: the faster, the further from others
    return care.Gap + PerSpeed * _speed;
}
bool Course::Touches(const Place& place, const Outline& other, float gap) {
    constexpr float End = HalfBody.y - OwnSide;  // m
    return std::ranges::any_of(std::array{End, 0.0f, -End}, [&](float along) {
        return other.IsWithin(OwnSide + gap, place.Middle + place.Ahead * along);
    });
}

float Course::SpeedBefore(std::size_t step, Vector2 velocity, Care care) const {
    constexpr float Kept = 1, Brakes = 8;  // m, m/s²
    const float along = std::max(Dot(velocity, _places[step].Ahead), 0.0f);
    const float room = std::max(_speed - along, 0.0f) * static_cast<float>(step) * Step - Kept;
    return std::max(std::sqrt(along * along + 2 * Brakes * std::max(room, 0.0f)), care.Slowest);
}

float Course::SpeedToMiss(const IVehicle& car, const CarState* itsDriver, Care care) const {
    const Outline now(car);
    const Vector2 velocity = OnGround(car.Velocity());
    const float speed = Length(velocity), gap = GapAt(care);
    if (IsFar(now.Middle, speed)) return NoLimit;
    const IWayAhead* way = itsDriver == nullptr || speed < StandingSpeed ? nullptr : itsDriver->Way;  // it follows that
    const auto outlineAt = [&](std::size_t step) {
        const float seconds = static_cast<float>(step) * Step;
        Outline then = now;
        then.Middle += velocity * seconds;
        if (way == nullptr || step == 0) return then;
        const float metres = std::min(speed * seconds, itsDriver->FreeWay);
        then.Middle = OnGround(way->PointAhead(metres));
        const Vector2 ahead = OnGround(way->PointAhead(metres + 1)) - then.Middle;
        if (SquaredLength(ahead) < 0.01f) return then;
        then.Forward = Normalized(ahead);
        then.Right = {then.Forward.y, -then.Forward.x};
        return then;
    };
    std::size_t meeting = 0;
    while (meeting < _count && !Touches(_places[meeting], outlineAt(meeting), gap)) ++meeting;
    if (meeting == _count) return NoLimit;
    // Already beside it, it had better drive on.
    if (meeting == 0 && Dot(now.Middle - _places[0].Middle, _places[0].Ahead) < HalfBody.y - OwnSide) return NoLimit;
    // The other car drives on: it has to stop before its path, unless it is on it already.
    constexpr std::size_t Later = 10;  // steps
    std::size_t stop = meeting;
    for (std::size_t step = meeting; step < meeting + Later; ++step) {
        const Outline then = outlineAt(step);
        while (stop > 0 && Touches(_places[stop - 1], then, gap)) --stop;
    }
    return SpeedBefore(stop == 0 ? meeting : stop, velocity, care);
}

float Course::SpeedToMiss(const IUnit& person, Care care) const {
    constexpr float HalfWidth = 0.3f;  // m
    Outline outline(person);
    outline.Half = Vector2{HalfWidth};
    const Vector2 start = outline.Middle, velocity = OnGround(person.Body()->Velocity());
    if (IsFar(start, Length(velocity))) return NoLimit;
    if (Dot(start - _places[0].Middle, _places[0].Ahead) < HalfBody.y) {
        // It needn't stop for somebody beside it, but eases off until it is past him.
        constexpr float Beside = 0.5f, EasesOff = 1, Careful = 3;  // m, m/s, m/s
        return Touches(_places[0], outline, GapAt(care) + Beside) ? std::max(_speed - EasesOff, Careful) : NoLimit;
    }
    for (std::size_t i = 0; i < _count; ++i) {
        outline.Middle = start + velocity * (static_cast<float>(i) * Step);
        if (Touches(_places[i], outline, GapAt(care))) return SpeedBefore(i, velocity, care);
    }
    return NoLimit;
}

float Course::SpeedToMissThings(float height) const {
    constexpr std::size_t Stride = 3;  // steps
    constexpr float Slowest = 5;       // m/s: slower, it would only turn as tightly
    const auto nose = [&](std::size_t step) {
        const Vector2 at = _places[step].Middle + _places[step].Ahead * (HalfBody.y - HalfBody.x);
        return Vector3{at.x, height, at.y};
    };
    for (std::size_t i = Stride; i < _count; i += Stride) {
        const Vector3 from = nose(i - Stride);
        if (RoomBeforeThings(from, nose(i) - from) < NoLimit) {
            return SpeedBefore(i - Stride, Vector2{0}, {0, Slowest});
        }
    }
    return NoLimit;
}

}  // namespace game
