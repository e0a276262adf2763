#pragma once
#include <vector>

#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

class IShelter;
class IShelterProvider;

/// Knows the NPC's current shelter, and the best one available. Only for NPCs that use shelters.
class ShelterSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(IShelterProvider* shelterProvider) { _shelterProvider = shelterProvider; }
    void Reset() override;

private:
    float UpdateDelay() const override { return 0.2f; }
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    void Begin();
    void UpdateCurrentShelter(const Vector3* threat);
    void UpdateClosestShelter(const Vector3* threat);
    void LeaveShelter(IShelter* shelter);
    void SetShootState(bool canShootToTarget, bool canShootToObstacle);

    IShelterProvider* _shelterProvider = nullptr;
    std::vector<IShelter*> _availableToShootShelters, _availableToHideShelters;  // in the current check
    bool _canUseShelters = false;
    bool _shelterHasShootPosition = false, _shelterHasShootToObstaclePosition = false;
    Vector3 _shelterShootPosition{0};
    int _closestAvailableShelterId = -1;
    bool _closestAvailableShelterAvailable = false;

    DESCRIBED(ShelterSensor)
};

}  // namespace game
