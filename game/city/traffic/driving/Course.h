#pragma once
#include <array>
#include <span>

#include "engine/base/Vector.h"
#include "game/city/traffic/driving/DriverView.h"

namespace game {

struct CarConfiguration;

/// Where a car in a hurry will be, step by step, if it keeps its speed and steers along these points.
class Course {
public:
    Course(const CarState& car, const CarConfiguration& configuration, std::span<const Vector2> points);

    /// How close it gets to others, and how slowly it drives for them at least: it has to get past.
    struct Care {
        float Gap, Slowest;  // m, m/s
    };
    /// The speed from which it can still stop for another car, or for a person.
    float SpeedToMiss(const IVehicle& car, const CarState* itsDriver, Care care) const;
    float SpeedToMiss(const IUnit& person, Care care) const;
    /// The same for lamps, walls and trees.
    float SpeedToMissThings(float height) const;

private:
    struct Place {
        Vector2 Middle, Ahead;
    };
    static constexpr float Step = 0.1f;  // s

    bool IsFar(Vector2 place, float speed) const;
    float GapAt(Care care) const;
    static bool Touches(const Place& place, const driving::Outline& other, float gap);
    float SpeedBefore(std::size_t step, Vector2 velocity, Care care) const;

    float _speed;
    std::array<Place, 28> _places;
    std::size_t _count = 0;
};

}  // namespace game
