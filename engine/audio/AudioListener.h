#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// The ears. The listener switched on last is used; without any, the main camera.
class AudioListener : public Component {
public:
    static const Transform* Present();  // nullptr: no listener

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBED(AudioListener)
};

}  // namespace engine
