#include "game/units/player/NpcAroundDetector.h"

#include <limits>

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/detectors/TriggerCollisionDetector.h"
#include "game/units/npc/NpcController.h"

namespace game {

DESCRIBE(NpcAroundDetector, detectRadius)

namespace {

constexpr float Tolerance = 3;  // m beyond the radius: anyone farther away left without an event
constexpr std::size_t UsualCount = 10;

IUnit* NpcOf(const SceneObject& object) {
    auto* controller = object.Get<NpcController>();
    return controller == nullptr ? nullptr : controller->Unit();
}

}  // namespace

void NpcAroundDetector::OnCreated() {
    _detector = Object().Add<TriggerCollisionDetector>();
    _detector->Initialize()->SetRadius(detectRadius);
    _unitsAround.reserve(UsualCount);
}

void NpcAroundDetector::OnEnabled() {
    _subscriptions.Add(_detector->OnEnter().Subscribe({this, &NpcAroundDetector::OnEnter}));
    _subscriptions.Add(_detector->OnExit().Subscribe({this, &NpcAroundDetector::OnExit}));
}

void NpcAroundDetector::OnDisabled() {
    _subscriptions.Clear();
    _unitsAround.clear();
    _closestUnit = nullptr;
}

void NpcAroundDetector::OnEnter(SceneObject* object) {
    IUnit* unit = NpcOf(*object);
    if (unit == nullptr) return;
    _unitsAround.emplace_back(unit);
    UpdateClosest();
}

void NpcAroundDetector::OnExit(SceneObject* object) {
    IUnit* unit = NpcOf(*object);
    if (unit == nullptr) return;
    std::erase_if(_unitsAround, [unit](const Ref<IUnit>& one) { return one == unit; });
    UpdateClosest();
}

void NpcAroundDetector::UpdateClosest() {
    const Vector3 here = GetTransform().Position();
    std::erase_if(_unitsAround, [&](const Ref<IUnit>& one) {
        return one == nullptr || !one->Body()->Transform()->Object().IsActiveInHierarchy() ||
               Distance(one->Body()->Position(), here) > detectRadius + Tolerance;
    });
    IUnit* closest = nullptr;
    float nearest = std::numeric_limits<float>::max();
    for (auto one = _unitsAround.rbegin(); one != _unitsAround.rend(); ++one) {
        if (!UnitAttributesUtility::HasAttribute(one->Get(), UnitAttributesUtility::CanBeTarget)) continue;
        const float distance = UnitUtils::DistanceTo(one->Get(), &GetTransform());
        if (distance >= nearest) continue;
        nearest = distance;
        closest = one->Get();
    }
    _closestUnit = closest;
}

}  // namespace game
