#pragma once
#include <array>

#include "game/world/detail/MovingCustomLodObserver.h"

namespace game {

class ISimplifyCalculationHandler;

/// Simplifies the thinking, movement and aiming of people far from the camera.
class NPCCustomLodObserver : public MovingCustomLodObserver {
protected:
    ICustomLodGrid* GetGrid(const CustomLodManager& manager) const override;
    void OnAwake() override;
    void OnSetLod(int newLod, int previousLod) override;
    void OnUpdate() override {
        if (IsAddressExist()) FollowPosition();
    }

private:
    std::array<ISimplifyCalculationHandler*, 5> _simplificators{};

    DESCRIBED(NPCCustomLodObserver)
};

}  // namespace game
