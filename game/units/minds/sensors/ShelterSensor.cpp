#include "game/units/minds/sensors/ShelterSensor.h"

#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/minds/actions/ShelterActions.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/units/shelters/IShelter.h"
#include "game/units/shelters/IShelterProvider.h"
#include "game/units/shelters/ShelterUtility.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(ShelterSensor, UnitComponent)

void ShelterSensor::OnInitialize() {
    Begin();
    Set(Keys::MemoryHashCode, Memory->HashCode());
}

void ShelterSensor::Begin() {
    Set(Keys::IsInShelter, false);
    Set(Keys::IsHiding, false);
    _canUseShelters = _shelterProvider != nullptr && Agent->GetSimilarAction(typeid(TakeShelterAction)) != nullptr;
    if (!_canUseShelters) return;
    Set(Keys::CurrentShelterCanShootToTarget, _shelterHasShootPosition);
    Set(Keys::CurrentShelterCanShootToTargetObstacle, _shelterHasShootToObstaclePosition);
    Set(Keys::CurrentShelterShootPosition, Vector3{0});
    Set(Keys::CurrentShelterId, -1);
    Set(Keys::CurrentShelterValid, false);
    Set(Keys::ClosestAvailableShelterId, _closestAvailableShelterId);
}

void ShelterSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    _closestAvailableShelterAvailable = _shelterHasShootPosition = _shelterHasShootToObstaclePosition = false;
    _closestAvailableShelterId = -1;
    _shelterShootPosition = Vector3{0};
    const WorldValue* id = Known().Find(Keys::CurrentShelterId);
    if (_shelterProvider != nullptr && id != nullptr) LeaveShelter(_shelterProvider->GetShelter(id->IValue));
    Set(Keys::ClosestAvailableShelterValid, false);
    Begin();
}

void ShelterSensor::LeaveShelter(IShelter* shelter) {
    if (shelter != nullptr) shelter->OccupationRepository().Release(Memory->HashCode());
    Set(Keys::IsInShelter, false);
    Set(Keys::IsHiding, false);
    Set(Keys::CurrentShelterId, -1);
    Set(Keys::CurrentShelterValid, false);
    Unit()->State()->Attributes()->TryRemove(UnitAttributesUtility::Crouch);
}

void ShelterSensor::OnUpdateSensor(float) {
    if (!_canUseShelters) return;
    const auto* enemySensor = Sense<EnemySensor>();
    const Vector3 threat = enemySensor == nullptr ? Vector3{0} : enemySensor->EnemyPosition();
    const bool hasEnemy = enemySensor != nullptr && enemySensor->HasEnemy();
    UpdateCurrentShelter(hasEnemy ? &threat : nullptr);
    UpdateClosestShelter(hasEnemy ? &threat : nullptr);
}

void ShelterSensor::SetShootState(bool canShootToTarget, bool canShootToObstacle) {
    TrySetBool(Keys::CurrentShelterCanShootToTarget, canShootToTarget, _shelterHasShootPosition);
    TrySetBool(Keys::CurrentShelterCanShootToTargetObstacle, canShootToObstacle, _shelterHasShootToObstaclePosition);
}

void ShelterSensor::UpdateCurrentShelter(const Vector3* threat) {
    constexpr float SqrTolerance = 0.2f;  // m²
    const WorldValue* id = Known().Find(Keys::CurrentShelterId);
    if (!Known().Is(Keys::IsInShelter, true) || id == nullptr) {
        Set(Keys::CurrentShelterValid, false);
        SetShootState(false, false);
        return;
    }
    IShelter* shelter = _shelterProvider->GetShelter(id->IValue);
    // If he has nobody to hide from and nothing to do there, he comes out, as city life starts in the street.
    const bool isLeftAlone = threat == nullptr && Agent->CurrentGoal() == nullptr;
    if (shelter == nullptr || !shelter->State().IsAvailableForHiding() || isLeftAlone) {
        SetShootState(false, false);
        LeaveShelter(shelter);
        return;
    }
    Set(Keys::CurrentShelterValid, true);
    if (threat == nullptr) {
        SetShootState(false, false);
        return;
    }
    const ShelterShootState state = shelter->UpdateShootState(*threat, GetTransform().Position());
    SetShootState(state.CanShootToTarget, state.CanShootToTargetObstacle);
    TrySetVector3(Keys::CurrentShelterShootPosition, state.BestShootPosition, _shelterShootPosition, SqrTolerance);
}

void ShelterSensor::UpdateClosestShelter(const Vector3* threat) {
    constexpr float ThreatPriority = 0.7f;
    ShelterUtility::GetAvailableShelters(_shelterProvider->Shelters(), Memory->HashCode(), _availableToShootShelters,
                                         _availableToHideShelters);
    const bool isAny = !_availableToShootShelters.empty() || !_availableToHideShelters.empty();
    TrySetBool(Keys::ClosestAvailableShelterValid, isAny, _closestAvailableShelterAvailable);
    if (!isAny) return;
    const Vector3 position = GetTransform().Position();
    IShelter* closest = nullptr;
    if (threat != nullptr) {
        closest = ShelterUtility::GetClosest(
            position, ShelterUtility::ClosestShelter(position, *threat, _availableToShootShelters, ThreatPriority),
            ShelterUtility::ClosestShelter(position, *threat, _availableToHideShelters, ThreatPriority));
    } else {
        closest = ShelterUtility::ClosestShelter(
            position, _availableToShootShelters.empty() ? _availableToHideShelters : _availableToShootShelters);
    }
    if (closest != nullptr) TrySetInt(Keys::ClosestAvailableShelterId, closest->Id(), _closestAvailableShelterId);
}

}  // namespace game
