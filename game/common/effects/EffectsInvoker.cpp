#include "game/common/effects/EffectsInvoker.h"

#include "game/common/TransformUtility.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectPreset.h"
#include "game/common/pools/PoolsStorage.h"

namespace game {
namespace {

EffectPoolableElement* Take(const std::string& tag, const std::function<void(EffectPoolableElement*)>& place) {
    PoolsStorage* pools = PoolsStorage::Instance();
    return pools == nullptr ? nullptr : pools->RetrieveElement<EffectPoolableElement>(tag, place);
}

}  // namespace

void EffectsInvoker::Request(EffectRequest request) { Instance()._effectRequests.push_back(std::move(request)); }

void EffectsInvoker::TryPlayEffects() {
    for (int played = 0; played < EffectsPerFrameLimit && !_effectRequests.empty(); ++played) {
        EffectRequest request = std::move(_effectRequests.front());
        _effectRequests.pop_front();
        PlayEffect(request);
    }
}

void EffectsInvoker::PlayEffect(const EffectRequest& request) {
    const EffectPreset* preset = request.Effect;
    EffectPoolableElement* element =
        Take(preset != nullptr ? preset->Effect.ToString() : request.EffectTag, [&](EffectPoolableElement* effect) {
            effect->GetTransform().SetPosition(request.Position);
            if (request.Power) effect->SetPower(*request.Power);
            if (preset == nullptr) return;
            effect->lifetime = preset->Lifetime;
            TransformUtility::TurnBy(effect->GetTransform(), preset->Rotation);
        });
    if (element == nullptr) return;
    element->GetTransform().SetParent(request.Parent.Get());
    if (preset != nullptr && preset->setScale) element->GetTransform().SetLocalScale(preset->Scale);
}

EffectPoolableElement* EffectInvoker::PlayEffect(const EffectPreset* preset, Transform* target) {
    if (preset == nullptr || target == nullptr) return nullptr;
    return Take(preset->Effect.ToString(), [&](EffectPoolableElement* effect) {
        Transform& place = effect->GetTransform();
        effect->lifetime = preset->Lifetime;
        if (preset->setScale) place.SetLocalScale(preset->Scale);
        Vector3 offset = preset->AttachToBoneTranslation ? target->Rotation() * preset->Offset : preset->Offset;
        place.SetPose(target->Position() + offset, target->Rotation());
        TransformUtility::TurnBy(place, preset->Rotation);
        place.SetParent(preset->AttachToBoneRotation || preset->AttachToBoneTranslation ? target : nullptr);
    });
}

}  // namespace game
