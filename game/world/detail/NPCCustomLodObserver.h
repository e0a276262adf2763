#pragma once
#include <array>

#include "game/world/detail/MovingCustomLodObserver.h"

namespace game {

class ISimplifyCalculationHandler;

/// People who are far from the camera think, move and aim more simply.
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
