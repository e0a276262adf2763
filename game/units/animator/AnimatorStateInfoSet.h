#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

class AnimatorTagBase;

/// Which tagged states are running on a skin's animator, layer by layer: gameplay asks for tags, never for states.
class AnimatorStateInfoSet {
public:
    struct LayerStateInfo {
        int layer = 0;
        int shortPathHash = 0;          // of the tagged state updated last; 0: none
        float normalizedTime = 0;       // of that state, in loops
        std::vector<std::string> tags;  // without duplicates
    };

    explicit AnimatorStateInfoSet(Animator* animator);

    void RegisterListener(std::span<AnimatorTagBase* const> behaviours);
    void RemoveListener(std::span<AnimatorTagBase* const> behaviours);
    void Reset();

    // Layers missing from the controller are ignored.
    void AddStateInfo(std::string_view tag, int layer);
    void UpdateStateInfo(int layer, float normalizedTime, int fullPathHash);
    void RemoveStateInfo(std::string_view tag, int layer);

    bool HasTag(std::string_view tag) const;
    bool HasAllTags(std::span<const std::string> tags) const;  // false if none are given
    bool HasAnyTag(std::span<const std::string> tags) const;
    const LayerStateInfo* GetStateInfoUsingTag(std::string_view tag) const;  // of the first match; nullptr: none
    float GetCurrentNormalizedTime(int layer) const;
    bool HasLayer(int layer) const;

    Ref<Animator> animator;
    std::vector<LayerStateInfo> stateInfos;  // one per layer
};

}  // namespace game
