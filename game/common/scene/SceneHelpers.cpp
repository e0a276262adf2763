#include "game/common/scene/SceneHelpers.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "game/common/TransformUtility.h"

namespace game {

void GraphicDeviceTypeDependantObject::OnStart() {
    const auto& types = _supportedDeviceTypes;
    bool isSupported = std::find(types.begin(), types.end(), GraphicsDeviceType::OpenGLES3) != types.end();
    if (!isSupported) Object().SetActive(false);
}

void RandomObjectActivator::ActivateRandom() {
    if (objectVariants.empty()) return;
    auto chosen = static_cast<std::size_t>(Random::Range(0, static_cast<int>(objectVariants.size())));
    for (std::size_t i = 0; i < objectVariants.size(); ++i) {
        if (objectVariants[i]) objectVariants[i]->SetActive(i == chosen);
    }
}

void RandomRotationUtility::OnEnabled() { _randomRotation = {Random::Value(), Random::Value(), Random::Value()}; }
void RandomRotationUtility::OnUpdate() {
    TransformUtility::TurnBy(GetTransform(), _randomRotation * speed * Clock::Delta());
}

void Utility::Rotator::OnUpdate() {
    TransformUtility::TurnBy(GetTransform(), direction * speed * Clock::RealDelta() * 100.0f);
}

DESCRIBE(GraphicDeviceTypeDependantObject, _supportedDeviceTypes)
DESCRIBE(RandomObjectActivator, objectVariants)
DESCRIBE(RandomRotationUtility, speed)
DESCRIBE(DontDestroyComponent)
namespace Utility {
DESCRIBE(Rotator, direction, speed)
}

}  // namespace game
