#include "game/units/npc/StreetCrosser.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "game/common/Kerb.h"
#include "game/units/npc/ClosedGround.h"
#include "game/units/npc/Zebras.h"

namespace game {
namespace {

using Walker = StreetCrosser::Walker;

constexpr float Interval = 0.2f;  // s
constexpr float Ahead = 1.5f;     // m

/// Drivers brake for people in their way, but can't if somebody runs in front of the bonnet or into the doors.
bool IsCarPassing(const Walker& walker, float speed) {
    constexpr float Reach = 13, Near = 3, Passing = 1, LookAhead = 1.6f;  // m, m, m/s, s
    std::array<Collider*, 24> found;
    const int count = Physics::OverlapSphere(walker.Position, Reach, MaskOf(Layer::Car), found, Triggers::Ignore);
    return std::any_of(found.begin(), found.begin() + count, [&](const Collider* collider) {
        const RigidBody* car = collider->Body();
        if (car == nullptr || Length(car->Velocity()) < Passing) return false;
        const Vector3 way = Flat(car->Position() - walker.Position);
        const Vector3 velocity = Flat(car->Velocity()) - walker.Direction * speed;
        const float seconds = Clamp(-Dot(way, velocity) / std::max(Dot(velocity, velocity), 0.01f), 0.0f, LookAhead);
        // Someone already close and moving away from the car carries on.
        return seconds > 0 && Length(way + velocity * seconds) < Near;
    });
}

/// True if he is too far from both kerbs to step back.
bool IsInMiddle(const IZebra* zebra, Vector3 position) {
    constexpr float StepBack = 3;  // m
    return zebra != nullptr && std::abs(zebra->ToZebra(position).y) < zebra->HalfSize().y - StepBack;
}

/// Somebody waiting at the kerb is already on the very end of the zebra crossing, but hasn't started to cross.
bool IsAboutToStepOn(const IZebra* zebra, const Walker& walker) {
    constexpr float Step = 1.2f;  // m
    if (zebra == nullptr) return false;
    const float place = zebra->ToZebra(walker.Position).y;
    const float inwards = zebra->ToZebra(walker.Position + walker.Direction).y - place;
    return std::abs(place) > zebra->HalfSize().y - Step && place * inwards < 0;
}

struct Crossing {
    const IZebra* Current;  // the one he is on; nullptr: none
    const IZebra* Next;     // the one he is about to reach; nullptr: none
    const IZebra* Nearest;  // the one whose kerb he uses
};
/// At a corner, one crossing leads to another with its own light: he waits at the end of the first.
Crossing FindCrossing(const Walker& walker) {
    constexpr Vector2 Beside{1.5f, -1.2f};  // m: paths hug a crossing's edge; near the kerb he can still step back
    constexpr Vector2 AtEdge{1.5f, 0};      // m
    const IZebra* current = Zebras::At(walker.Position);
    if (current == nullptr) current = Zebras::At(walker.Position, Beside);
    const IZebra* next = Zebras::At(walker.Position + walker.Direction * Ahead, AtEdge);
    if (next == nullptr) next = Zebras::At(walker.Position + walker.Direction * (Ahead / 2), AtEdge);
    const IZebra* nearest = current != nullptr ? current : next;
    if (IsAboutToStepOn(current, walker)) return {nullptr, current, nearest};
    const bool isOver = next != nullptr && next != current && !IsInMiddle(current, walker.Position);
    return {isOver ? nullptr : current, next, nearest};
}

bool IsClosed(const IZebra* zebra, const Walker& walker) {
    constexpr float Pace = 1.3f;  // times his usual speed, while crossing
    return zebra != nullptr && zebra->SecondsToCross() <= 2 * zebra->HalfSize().y / (Pace * walker.WalkSpeed);
}
/// True if cars have a green light again while he is still on the crossing.
bool IsCaughtBetweenCars(const IZebra& zebra, const Walker& walker) {
    return zebra.SecondsToCross() <= 0 &&
           (IsCarPassing(walker, walker.WalkSpeed) || IsCarPassing(walker, walker.RunSpeed));
}
bool HasToHurry(const IZebra& zebra, const Walker& walker) {
    const float place = zebra.ToZebra(walker.Position).y;
    const bool isBackwards = zebra.ToZebra(walker.Position + walker.Direction).y < place;
    const float left = zebra.HalfSize().y - (isBackwards ? -place : place);
    return zebra.SecondsToCross() < left / walker.WalkSpeed + 1 && !IsCarPassing(walker, walker.RunSpeed);
}

/// Where he should wait: if he has already stepped off the kerb, he goes back onto it.
Vector3 KerbNear(const IZebra* zebra, Vector3 position) {
    constexpr float FromKerb = 0.7f;  // m
    if (zebra == nullptr) return position;
    const Vector2 place = zebra->ToZebra(position);
    const float road = zebra->ToWorld(place).y - Kerb::Height;  // the crossing is at the pavement's height
    if (!Kerb::IsOnRoadway(position.y, road) || IsInMiddle(zebra, position)) return position;
    const float along = Clamp(place.x, -zebra->HalfSize().x, zebra->HalfSize().x);
    return zebra->ToWorld({along, std::copysign(zebra->HalfSize().y + FromKerb, place.y)});
}

}  // namespace

bool StreetCrosser::IsWaiting() const { return _waitsUntil >= Clock::Time(); }
void StreetCrosser::WaitAt(Vector3 place) {
    _waitsUntil = Clock::Time() + 2 * Interval;
    _waitingPlace = place;
}

void StreetCrosser::Look(const Walker& walker) {
    if (Clock::Time() < _nextLook) return;
    _nextLook = Clock::Time() + Interval;
    _hurries = false;
    _waitsUntil = -1;
    // Someone only one step inside when the ground is closed stops as well.
    if (ClosedGround::IsAt(walker.Position + walker.Direction * Ahead) &&
        !ClosedGround::IsAt(walker.Position - walker.Direction * Ahead)) {
        return WaitAt(walker.Position);
    }
    const Crossing crossing = FindCrossing(walker);
    const bool waits = crossing.Current != nullptr
                           ? IsCaughtBetweenCars(*crossing.Current, walker)
                           : IsClosed(crossing.Next, walker) || IsCarPassing(walker, walker.WalkSpeed);
    if (waits) return WaitAt(KerbNear(crossing.Nearest, walker.Position));
    _hurries = crossing.Current != nullptr && HasToHurry(*crossing.Current, walker);
}

}  // namespace game
