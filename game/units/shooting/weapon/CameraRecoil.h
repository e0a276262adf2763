#pragma once
#include <utility>

#include "game/camera/ICameraInputProxy.h"

namespace game {

/// Lets the player's weapon push the camera, and then return it.
class CameraRecoil final : public ICameraInputProvider {
public:
    Vector2 Input() const override { return _input; }
    Vector2 ConsumeInput() override { return std::exchange(_input, Vector2{0}); }
    void ApplyRecoil(Vector2 recoil) { _input += recoil; }

private:
    Vector2 _input{0};
};

}  // namespace game
