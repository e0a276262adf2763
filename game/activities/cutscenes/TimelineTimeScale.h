#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// On a timeline player's object: its playback speed, which the timeline can change through the property "timeScale".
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
