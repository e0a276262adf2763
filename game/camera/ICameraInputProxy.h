#pragma once
#include "engine/base/Vector.h"
#include "game/camera/CameraType.h"

namespace game {
using namespace engine;

class ICameraInputProvider {
public:
    virtual ~ICameraInputProvider() = default;
    virtual Vector2 Input() const = 0;
    virtual Vector2 ConsumeInput() = 0;  // the input since the last call
};
/// Adds up all inputs that turn the camera.
class ICameraInputProxy {
public:
    virtual ~ICameraInputProxy() = default;
    virtual void RegisterProvider(ICameraInputProvider* provider, CameraInputType inputType) = 0;
    virtual void UnregisterProvider(ICameraInputProvider* provider) = 0;
    virtual Vector2 UserInput() const = 0;    // in this frame
    virtual Vector2 RecoilInput() const = 0;  // in this frame
};

}  // namespace game
