#pragma once
#include <deque>

#include "game/common/Singletone.h"
#include "game/common/effects/EffectRequest.h"

namespace game {

class EffectPoolableElement;

/// Starts effects in the order requested, a few each frame.
class EffectsInvoker : public Singletone<EffectsInvoker> {
public:
    static constexpr int EffectsPerFrameLimit = 5;
    static void Request(EffectRequest request);

protected:
    void OnUpdate() override { TryPlayEffects(); }

private:
    void TryPlayEffects();
    static void PlayEffect(const EffectRequest& request);

    std::deque<EffectRequest> _effectRequests;
};

/// Starts an effect at once.
struct EffectInvoker {
    /// nullptr if there is no such effect.
    static EffectPoolableElement* PlayEffect(const EffectPreset* preset, Transform* target);
};

}  // namespace game
