#include "game/world/tornado/AnimationObject.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"

namespace game {

DESCRIBE(AnimationObject, Animation, Clip)

void AnimationObject::Play() {
    Animation->SetClip(&AnimationClip::Get(Clip));
    Animation->Play();
}

}  // namespace game
