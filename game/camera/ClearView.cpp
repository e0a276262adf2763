#include "game/camera/ClearView.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

constexpr float NearLens = 2.2f;  // m: from there on, a thing is just part of the street
constexpr float Away = 3.3f;      // m from the player, where nothing pushes the camera nearer

struct Surroundings {
    std::vector<Block> Things, Foes;
};

/// The blocks that something is made of. Crowns and parasols have no colliders; of a house, only the walls count.
void AddThing(const Collider& collider, std::vector<Block>& to) {
    constexpr float Least = 0.25f, House = 6;  // m
    const Vector3 size = collider.WorldBounds().Size();
    const auto* shapes = collider.Object().Get<ShapeRenderer>();
    if (shapes == nullptr || std::max(size.x, size.z) > House) {
        if (const auto* box = dynamic_cast<const BoxCollider*>(&collider)) {
            const Transform& at = box->GetTransform();
            to.push_back({at.ToWorld(box->Centre()), box->Size() * at.WorldScale() * 0.5f, at.Rotation()});
        }
        return;
    }
    for (const ShapeInstance& shape : shapes->Instances()) {
        const Vector3 half{shape.Size[0] / 2, shape.Size[1] / 2, shape.Size[2] / 2};
        if (Length(half) < Least) continue;
        to.push_back({{shape.Position[0], shape.Position[1], shape.Position[2]}, half, shape.Rotation()});
    }
}

Surroundings LookAround(const Subject& subject) {
    Surroundings found;
    std::array<Collider*, 64> near{};
    const int count =
        Physics::OverlapSphere(subject.Middle, Away + NearLens,
                               MaskOf(Layer::Default, Layer::Environment, Layer::Destroyable, Layer::Car, Layer::Unit),
                               near, Triggers::Ignore);
    for (const Collider* collider : std::span(near).first(static_cast<std::size_t>(count))) {
        const Bounds box = collider->WorldBounds();
        if (const auto* unit = collider->Object().Get<IUnit>()) {
            if (!unit->IsPlayer() && UnitUtils::IsFoeOfHero(*unit) && !unit->State()->IsDead()) {
                found.Foes.push_back({box.Centre(), box.Size() * 0.5f, Quaternion{1, 0, 0, 0}});
            }
        } else if (box.Max.y > subject.Foot + 0.5f) {
            AddThing(*collider, found.Things);
        }
    }
    return found;
}

/// What spoils the view from there, 0..1 and more: the share of the picture that near things fill, and foes before him.
float ClutterFrom(Vector3 eye, const Quaternion& look, const Camera& camera, const Surroundings& around) {
    const Subject& subject = camera.Shown;
    std::vector<Block> solid;
    for (const Block& thing : around.Things) {
        if (subject.LeftAtLens(thing, eye) > 0 && subject.LeftBefore(thing, eye) > 0) solid.push_back(thing);
    }
    constexpr std::array Across{-0.9f, -0.6f, -0.3f, 0.3f, 0.6f, 0.9f};  // of half the picture
    constexpr std::array Up{-0.8f, -0.4f, 0.0f, 0.4f, 0.8f};
    const float height = std::tan(glm::radians(camera.FieldOfView) / 2), width = height * camera.Aspect();
    int filled = 0;
    for (const float x : Across) {
        for (const float y : Up) {
            const Vector3 to = eye + look * Vector3{x * width, y * height, 1} * NearLens;
            filled += std::ranges::any_of(solid, [&](const Block& thing) { return thing.Meets(eye, to); }) ? 1 : 0;
        }
    }
    constexpr float WeightOfFoe = 0.4f;
    float clutter = static_cast<float>(filled) / (Across.size() * Up.size());
    constexpr float Close = 1.5f, WeightOfBack = 0.4f;  // m; his own back fills the picture
    if (Distance(eye, subject.Middle) < Close) clutter += WeightOfBack;
    for (const Block& foe : around.Foes) clutter += WeightOfFoe * (1 - subject.LeftBefore(foe, eye));
    return clutter;
}

/// Whether the camera could see him from there without making anything disappear.
bool SeesHimFrom(Vector3 eye, const Subject& subject, const Surroundings& around) {
    return std::ranges::all_of(around.Things, [&](const Block& thing) {
        return subject.LeftAtLens(thing, eye) > 0 && subject.LeftBefore(thing, eye) >= 1;
    });
}

/// A bus that vanishes is worse than one that fills half of the picture.
bool HidesCar(const Subject& subject) {
    return std::ranges::any_of(subject.Cars,
                               [](const Subject::Car& car) { return car.Thing != nullptr && car.Left < 0.5f; });
}

}  // namespace

float ClearView::FindTurn(const Camera& camera) {
    constexpr float Bearable = 0.15f, Better = 0.1f, WeightOfCar = 0.6f;
    const Transform& at = camera.GetTransform();
    const Vector3 way = at.Position() - camera.Shown.Middle;
    const Surroundings around = LookAround(camera.Shown);
    const float now =
        ClutterFrom(at.Position(), at.Rotation(), camera, around) + (HidesCar(camera.Shown) ? WeightOfCar : 0);
    if (now <= Bearable) return 0;
    for (const float degrees : {15, -15, 30, -30, 45, -45}) {
        const Quaternion turn = AngleAxis(degrees, {0, 1, 0});
        const Vector3 eye = camera.Shown.Middle + turn * way * std::max(Away / Length(way), 1.0f);
        if (SeesHimFrom(eye, camera.Shown, around) &&
            ClutterFrom(eye, turn * at.Rotation(), camera, around) <= now - Better) {
            return degrees;
        }
    }
    return 0;
}

bool ClearView::IsWanted(const IUnit& player) {
    if (UnitAttributesUtility::HasAttribute(&player, UnitAttributesUtility::HasGun)) return false;  // he aims
    return player.State()->MoveDirection() == Vector2{0};  // a held stick must go on sending him the same way
}

float ClearView::Turn(const IUnit& player, bool isTurnedByHand, float seconds) {
    constexpr float Patience = 1, ShortPatience = 0.2f, Rest = 4, SmoothTime = 0.5f;  // s
    constexpr float Stopping = 300;                                                   // degrees/s²
    const Camera* camera = Camera::Main();
    if (isTurnedByHand || camera == nullptr || !camera->Shown.IsSomebody()) {
        _still = _left = _speed = 0;
        return 0;
    }
    _still += seconds;
    if (!IsWanted(player)) _still = _left = 0;
    if (_still > (HidesCar(camera->Shown) ? ShortPatience : Patience) && Clock::Time() >= _restsUntil) {
        _still = 0;
        _left = FindTurn(*camera);
        if (_left != 0) _restsUntil = Clock::Time() + Rest;
    }
    if (_left == 0) {
        _speed = MoveTowards(_speed, 0, Stopping * seconds);
        return _speed * seconds;
    }
    const float turned = SmoothDamp(0, _left, _speed, SmoothTime, seconds);
    _left -= turned;
    return turned;
}

}  // namespace game
