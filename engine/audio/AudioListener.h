#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// The ears. Those that were switched on last hear; without any the main camera does.
class AudioListener : public Component {
public:
    static const Transform* Present();  // nullptr: nobody hears

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    DESCRIBED(AudioListener)
};

}  // namespace engine
