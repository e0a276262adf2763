#include "game/activities/missions/environment/PlayEffectComponent.h"

#include "engine/scene/Transform.h"
#include "game/common/effects/EffectsInvoker.h"

namespace game {

DESCRIBE(PlayEffectComponent, effectAnchor, effect)

void PlayEffectComponent::PlayEffect() { EffectsInvoker::Request(EffectRequest(effectAnchor->Position(), effect.tag)); }

void PlayEffectComponent::OnAnimationEvent(std::string_view name, std::string_view /*text*/) {
    if (name == "PlayEffect") PlayEffect();
}

}  // namespace game
