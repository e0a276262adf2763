#include "game/activities/missions/stages/explodePyramids/ChallengePointOfInterest.h"

#include "engine/scene/SceneObject.h"
#include "game/ui/indicators/IScreenSpaceIndicatorsFactory.h"
#include "game/ui/indicators/IndicatorsPopupViewModel.h"
#include "game/ui/map/IMapStorage.h"
#include "game/ui/map/MapViewModels.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {

DESCRIBE(ChallengePointOfInterest, indicatorScale, destroyableObject)

ChallengePointOfInterest::ChallengePointOfInterest() = default;
ChallengePointOfInterest::~ChallengePointOfInterest() = default;

void ChallengePointOfInterest::Construct(IScreenSpaceIndicatorsFactory* screenIndicatorsFactory,
                                         IMapIconFactory* mapIconFactory) {
    _screenIndicatorsFactory = screenIndicatorsFactory;
    _mapIconFactory = mapIconFactory;
}

void ChallengePointOfInterest::OnEnabled() {
    if (!destroyableObject) destroyableObject = Object().Get<DestroyableProps>();
    _isDestroyed = false;
    _missionPointOfInterest = std::make_unique<MissionPointOfInterest>(
        std::make_shared<PointOfInterestTransformPositionProvider>(&GetTransform(), Vector3{0, indicatorScale, 0}),
        IndicatorType::EnemyAlert, MapIconType::Enemy, false, false);
    _indicatorViewModel = _screenIndicatorsFactory->Create(_missionPointOfInterest.get());
    _indicatorViewModel->IsHide.SetAndNotify(false);
    _mapIconViewModel = _mapIconFactory->Create(GetTransform().Position(), MapIconType::Enemy);
}

void ChallengePointOfInterest::OnUpdate() {
    if (_isDestroyed) return;
    if (destroyableObject && destroyableObject->IsDestroyed()) {
        RemoveMarkers();
        return;
    }
    const Vector3 position = _missionPointOfInterest->PositionProvider().Position();
    _indicatorViewModel->Position.SetValue(position);
    _mapIconViewModel->WorldPosition.SetValue(position);
}

void ChallengePointOfInterest::RemoveMarkers() {
    if (_indicatorViewModel != nullptr) _screenIndicatorsFactory->Destroy(std::move(_indicatorViewModel));
    if (_mapIconViewModel != nullptr) _mapIconFactory->Destroy(std::move(_mapIconViewModel));
    _isDestroyed = true;
}

}  // namespace game
