#pragma once
#include "game/world/detail/MovingCustomLodObserver.h"

namespace game {

/// Simplifies the driving of cars far from the camera, and brings back cars that left the map.
class VehicleCustomLodObserver : public MovingCustomLodObserver {
protected:
    ICustomLodGrid* GetGrid(const CustomLodManager& manager) const override;
    void OnSetLod(int newLod, int previousLod) override;
    void OnUpdate() override { FollowPosition(); }

    DESCRIBED(VehicleCustomLodObserver)
};

}  // namespace game
