#pragma once
#include "game/units/movement/AbstractUniversalMovement.h"

namespace game {

class ThirdPersonMovement : public AbstractUniversalMovement {
public:
    std::optional<std::string> CurrentMoveTactic() const override;

protected:
    void OnCreated() override;

private:
    DESCRIBED(ThirdPersonMovement)
};

}  // namespace game
