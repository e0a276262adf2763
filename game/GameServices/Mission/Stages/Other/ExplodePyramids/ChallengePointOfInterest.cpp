#include "game/GameServices/Mission/Stages/Other/ExplodePyramids/ChallengePointOfInterest.h"

#include "engine/scene/SceneObject.h"
#include "game/Features/Map/IMapStorage.h"
#include "game/Features/Map/MapViewModels.h"
#include "game/Features/PointsOfInterest/PointsOfInterest.h"
#include "game/Features/PointsOfInterest/PositionProviders.h"
#include "game/Features/ScreenSpaceIndicators/IScreenSpaceIndicatorsFactory.h"
#include "game/Other/DestroyableProps.h"
#include "game/UI_Implementations/Popups/Indicators/IndicatorsPopupViewModel.h"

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
