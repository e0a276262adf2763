#include "game/activities/missions/stages/parts/StagePath.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "game/common/assets/IGameObjectFactory.h"

namespace game {

StagePath::StagePath(std::vector<Ref<SceneObject>> objects, Vector3 indicatorOffset)
    : _objects(std::move(objects)),
      _positionProvider(std::make_shared<PointOfInterestDynamicPositionProvider>(Vector3{0}, indicatorOffset)),
      _pointOfInterest(_positionProvider, IndicatorType::ReachPoint, MapIconType::ReachPoint, false, true) {
    if (_objects.empty()) throw InvalidOperationError("A path needs a point");
    ShowNext();
}

void StagePath::SetIsActive(bool isActive) {
    _isActive = isActive;
    _pointOfInterest.SetIsVisible(isActive);
    ShowNext();
}

bool StagePath::TryReach(Vector3 position) {
    if (IsComplete()) return false;
    const Vector3 next = _objects[_visitedPoints]->GetTransform().Position();
    if (SquaredLength(next - position) > SqrMinDistanceToFinishToSuccess) return false;
    ++_visitedPoints;
    ShowNext();
    return true;
}

void StagePath::ShowNext() {
    for (int i = 0; i < static_cast<int>(_objects.size()); ++i) {
        if (_objects[i]) _objects[i]->SetActive(_isActive && i == _visitedPoints);
    }
    if (!IsComplete()) _positionProvider->SetPosition(_objects[_visitedPoints]->GetTransform().Position());
}

void StagePath::Clear(IGameObjectFactory& gameObjectFactory) {
    for (const Ref<SceneObject>& object : _objects) {
        if (object) gameObjectFactory.Destroy(object.Get());
    }
    _objects.clear();
}

}  // namespace game
