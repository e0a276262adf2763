#pragma once
#include "game/vehicles/simulation/Wheel.h"

namespace game {

/// Its visible part hangs in the bike's fork, which steers and springs, so here it only turns.
class BikeWheel : public Wheel {
public:
    void UpdateView(float deltaTime) override;
    void RestoreObject() override;
    void MoveObject(Vector3 damageVelocity) override;

protected:
    void OnStart() override;
    bool CarriesView() const override { return false; }

private:
    Vector3 _startLocalPos{0};  // of its visible part, relative to its fork

    DESCRIBED(BikeWheel)
};

}  // namespace game
