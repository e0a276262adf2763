#include "game/camera/CameraInputProxy.h"

#include <algorithm>

#include "engine/base/Recycled.h"
#include "game/common/Binding.h"

namespace game {

BINDING(CameraInputProxy) { builder.BindInterfacesTo<CameraInputProxy>(); }

void CameraInputProxy::RegisterProvider(ICameraInputProvider* provider, CameraInputType inputType) {
    _inputProviders[inputType].push_back(provider);
}
void CameraInputProxy::UnregisterProvider(ICameraInputProvider* provider) {
    for (auto& [inputType, providers] : _inputProviders.Items()) {
        auto found = std::find(providers.begin(), providers.end(), provider);
        if (found == providers.end()) continue;
        providers.erase(found);
        return;
    }
}

Vector2 CameraInputProxy::Consume(CameraInputType inputType) {
    Vector2 sum{0};
    if (const auto* providers = _inputProviders.Find(inputType)) {
        const ShortList<ICameraInputProvider*> all(providers->begin(), providers->end());  // one may leave meanwhile
        for (ICameraInputProvider* provider : all) sum += provider->ConsumeInput();
    }
    return sum;
}
void CameraInputProxy::LateTick() {
    _userInput = Consume(CameraInputType::UserInput);
    _recoilInput = Consume(CameraInputType::Recoil);
}

}  // namespace game
