#include "game/GameServices/Mission/Environment/PlayEffectComponent.h"

#include "engine/scene/Transform.h"
#include "game/Other/Effects/EffectsInvoker.h"

namespace game {

DESCRIBE(PlayEffectComponent, effectAnchor, effect)

void PlayEffectComponent::PlayEffect() { EffectsInvoker::Request(EffectRequest(effectAnchor->Position(), effect.tag)); }

}  // namespace game
