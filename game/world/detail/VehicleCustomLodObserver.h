#pragma once
#include "game/world/detail/MovingCustomLodObserver.h"

namespace game {

/// Cars that are far from the camera drive more simply. One that left the map comes back.
class VehicleCustomLodObserver : public MovingCustomLodObserver {
protected:
    ICustomLodGrid* GetGrid(const CustomLodManager& manager) const override;
    void OnSetLod(int newLod, int previousLod) override;
    void OnUpdate() override { FollowPosition(); }

    DESCRIBED(VehicleCustomLodObserver)
};

}  // namespace game
