#include "game/units/animator/AnimatorStateInfoSet.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "game/units/animator/AnimatorTagBase.h"

namespace game {

AnimatorStateInfoSet::AnimatorStateInfoSet(Animator* owner) : animator(owner) {
    stateInfos.resize(owner == nullptr ? 0 : static_cast<std::size_t>(owner->LayerCount()));
    for (std::size_t i = 0; i < stateInfos.size(); ++i) stateInfos[i].layer = static_cast<int>(i);
}

void AnimatorStateInfoSet::RegisterListener(std::span<AnimatorTagBase* const> behaviours) {
    for (std::size_t i = 0; i < stateInfos.size(); ++i) stateInfos[i] = {.layer = static_cast<int>(i)};
    for (AnimatorTagBase* behaviour : behaviours) {
        behaviour->RemoveStateInfoListener(this);
        behaviour->AddStateInfoListener(this);
    }
}

void AnimatorStateInfoSet::RemoveListener(std::span<AnimatorTagBase* const> behaviours) {
    for (AnimatorTagBase* behaviour : behaviours) behaviour->RemoveStateInfoListener(this);
    Reset();
}

void AnimatorStateInfoSet::Reset() {
    for (LayerStateInfo& info : stateInfos) info.tags.clear();
}

void AnimatorStateInfoSet::AddStateInfo(std::string_view tag, int layer) {
    if (!HasLayer(layer)) return;
    LayerStateInfo& info = stateInfos[static_cast<std::size_t>(layer)];
    if (std::find(info.tags.begin(), info.tags.end(), tag) == info.tags.end()) info.tags.emplace_back(tag);
    info.shortPathHash = 0;
    info.normalizedTime = 0;
}

void AnimatorStateInfoSet::UpdateStateInfo(int layer, float normalizedTime, int fullPathHash) {
    if (!HasLayer(layer)) return;
    LayerStateInfo& info = stateInfos[static_cast<std::size_t>(layer)];
    info.normalizedTime = normalizedTime;
    info.shortPathHash = fullPathHash;
}

void AnimatorStateInfoSet::RemoveStateInfo(std::string_view tag, int layer) {
    if (!HasLayer(layer)) return;
    LayerStateInfo& info = stateInfos[static_cast<std::size_t>(layer)];
    auto found = std::find(info.tags.begin(), info.tags.end(), tag);
    if (found == info.tags.end()) return;
    info.tags.erase(found);
    if (!info.tags.empty()) return;
    info.shortPathHash = 0;
    info.normalizedTime = 0;
}

bool AnimatorStateInfoSet::HasTag(std::string_view tag) const { return GetStateInfoUsingTag(tag) != nullptr; }

bool AnimatorStateInfoSet::HasAllTags(std::span<const std::string> tags) const {
    return !tags.empty() && std::all_of(tags.begin(), tags.end(), [this](auto& tag) { return HasTag(tag); });
}

bool AnimatorStateInfoSet::HasAnyTag(std::span<const std::string> tags) const {
    return std::any_of(tags.begin(), tags.end(), [this](auto& tag) { return HasTag(tag); });
}

const AnimatorStateInfoSet::LayerStateInfo* AnimatorStateInfoSet::GetStateInfoUsingTag(std::string_view tag) const {
    for (const LayerStateInfo& info : stateInfos) {
        if (std::find(info.tags.begin(), info.tags.end(), tag) != info.tags.end()) return &info;
    }
    return nullptr;
}

float AnimatorStateInfoSet::GetCurrentNormalizedTime(int layer) const {
    return HasLayer(layer) ? stateInfos[static_cast<std::size_t>(layer)].normalizedTime : 0;
}

bool AnimatorStateInfoSet::HasLayer(int layer) const {
    return layer >= 0 && layer < static_cast<int>(stateInfos.size());
}

}  // namespace game
