#pragma once
#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
using namespace engine;

class IGameObjectFactory;

/// Points to be reached one after another. Only the next one is shown, by its own object and on the map.
class StagePath {
public:
    static constexpr float SqrMinDistanceToFinishToSuccess = 25;  // m²

    /// The objects are placed at the points, but inactive. Throws if there are none.
    StagePath(std::vector<Ref<SceneObject>> objects, Vector3 indicatorOffset);
    void SetIsActive(bool isActive);
    /// Returns true if this position reaches the next point, and then shows the following one.
    bool TryReach(Vector3 position);
    int VisitedPoints() const { return _visitedPoints; }
    bool IsComplete() const { return _visitedPoints >= static_cast<int>(_objects.size()); }
    MissionPointOfInterest* PointOfInterest() { return &_pointOfInterest; }
    void Clear(IGameObjectFactory& gameObjectFactory);

private:
    void ShowNext();

    std::vector<Ref<SceneObject>> _objects;
    std::shared_ptr<PointOfInterestDynamicPositionProvider> _positionProvider;
    MissionPointOfInterest _pointOfInterest;
    int _visitedPoints = 0;
    bool _isActive = false;
};

}  // namespace game
