#pragma once
#include "game/world/detail/AbstractCustomLodObserver.h"

namespace game {

/// For moving objects: finds the cell again after every metre.
class MovingCustomLodObserver : public AbstractCustomLodObserver {
public:
    Vector3 Position() const override { return _position; }

protected:
    void FollowPosition();
    void OnEnabled() override;
    void OnDisabled() override { UnregisterFromGrid(); }

private:
    Vector3 _position{0};

    DESCRIBED(MovingCustomLodObserver)
};

}  // namespace game
