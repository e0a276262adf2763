#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// The speed of the timeline player on the same object. The timeline itself can change it by the property "timeScale".
class TimelineTimeScale : public Component {
public:
    void SetTimeScale(float scale);

protected:
    void OnCreated() override { SetTimeScale(timeScale); }

private:
    float timeScale = 1;
    DESCRIBED(TimelineTimeScale)
};

}  // namespace game
