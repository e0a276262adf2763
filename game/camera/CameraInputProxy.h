#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/camera/ICameraInputProxy.h"

namespace game {

class CameraInputProxy final : public Implements<ICameraInputProxy, ILateTickable> {
public:
    void RegisterProvider(ICameraInputProvider* provider, CameraInputType inputType) override;
    void UnregisterProvider(ICameraInputProvider* provider) override;
    Vector2 UserInput() const override { return _userInput; }
    Vector2 RecoilInput() const override { return _recoilInput; }
    void LateTick() override;

private:
    Vector2 Consume(CameraInputType inputType);

    OrderedMap<CameraInputType, std::vector<ICameraInputProvider*>> _inputProviders;
    Vector2 _userInput{0}, _recoilInput{0};
};

}  // namespace game
