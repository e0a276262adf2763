#include "game/activities/cutscenes/TimelineTimeScale.h"

#include "engine/animation/AnimatedProperty.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelinePlayer.h"

namespace game {

DESCRIBE(TimelineTimeScale, timeScale)

static void Animate(SceneObject& object, Vector3 values) {
    if (auto* scale = object.Get<TimelineTimeScale>()) scale->SetTimeScale(values.x);
}
static const AnimatedProperty s_timeScale{"timeScale", &Animate};

void TimelineTimeScale::SetTimeScale(float scale) {
    timeScale = scale;
    auto* director = Object().Get<TimelinePlayer>();
    if (director != nullptr && director->IsPlaying()) director->SetSpeed(timeScale);
}

}  // namespace game
