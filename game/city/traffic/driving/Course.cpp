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
    Outline outline(car);
    const Vector2 start = outline.Middle, velocity = OnGround(car.Velocity());
    const float speed = Length(velocity), gap = care.Gap + GapPerSpeed * _speed;
    if (IsFar(start, speed)) return NoLimit;
    const IWayAhead* way = itsDriver == nullptr || speed < StandingSpeed ? nullptr : itsDriver->Way;  // it follows that
    for (std::size_t i = 0; i < _count; ++i) {
        const float seconds = static_cast<float>(i) * Step;
        if (way != nullptr) {
            const float metres = std::min(speed * seconds, itsDriver->FreeWay);
            outline.Middle = OnGround(way->PointAhead(metres));
            const Vector2 ahead = OnGround(way->PointAhead(metres + 1)) - outline.Middle;
            if (SquaredLength(ahead) > 0.01f && i > 3) {
                outline.Forward = Normalized(ahead);
                outline.Right = {outline.Forward.y, -outline.Forward.x};
            }
        } else {
            outline.Middle = start + velocity * seconds;
        }
        if (!Touches(_places[i], outline, gap)) continue;
        // Already beside it, it had better drive on.
        const bool isBeside = i == 0 && Dot(start - _places[0].Middle, _places[0].Ahead) < HalfBody.y - OwnSide;
        return isBeside ? NoLimit : SpeedBefore(i, velocity, care);
    }
    return NoLimit;
}

float Course::SpeedToMiss(const IUnit& person, Care care) const {
    constexpr float HalfWidth = 0.3f;  // m
    Outline outline(person);
    outline.Half = Vector2{HalfWidth};
    const Vector2 start = outline.Middle, velocity = OnGround(person.Body()->Velocity());
    if (IsFar(start, Length(velocity))) return NoLimit;
    for (std::size_t i = 0; i < _count; ++i) {
        outline.Middle = start + velocity * (static_cast<float>(i) * Step);
        if (Touches(_places[i], outline, care.Gap)) return SpeedBefore(i, velocity, care);
    }
    return NoLimit;
}

}  // namespace game
