#pragma once
#include <optional>

#include "game/units/minds/EnemyPositionCalculator.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

/// Finds a place in the open to shoot from, and keeps it for as long as it is suitable.
class UncoveredPositionSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(std::uint32_t environmentLayers, const IUnitAreaRepository* unitAreaRepository) {
        _positionCalculator.emplace(environmentLayers, unitAreaRepository);
    }
    void Reset() override;

private:
    float UpdateDelay() const override { return 0.04f; }
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;
    std::optional<Vector3> FindPosition(Vector3 enemy) const;

    Vector2 effectiveShootRange{10, 20};  // m, minimum and maximum
    float maxDurationToHoldPosition = 5;  // s
    std::optional<EnemyPositionCalculator> _positionCalculator;
    bool _hasUncoveredPosition = false;
    Vector3 _uncoveredPosition{0};
    bool _canUncoveredShoot = false;
    float _lastPositionSetTime = 0;  // game time

    DESCRIBED(UncoveredPositionSensor)
};

}  // namespace game
