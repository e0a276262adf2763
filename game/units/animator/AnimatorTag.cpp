#include "game/units/animator/AnimatorTag.h"

#include "engine/animation/AnimatorState.h"
#include "game/units/animator/AnimatorStateInfoSet.h"

namespace game {

void AnimatorTag::OnStateEntered(Animator&, const AnimatorState& state) {
    for (const std::string& tag : tags) {
        for (AnimatorStateInfoSet* set : StateInfos) set->AddStateInfo(tag, state.Layer);
    }
    OnStateEnterEvent(std::vector<std::string>(tags));
}

void AnimatorTag::OnStateUpdated(Animator&, const AnimatorState& state) {
    for (AnimatorStateInfoSet* set : StateInfos) set->UpdateStateInfo(state.Layer, state.Time, state.Name);
}

void AnimatorTag::OnStateLeft(Animator&, const AnimatorState& state) {
    for (const std::string& tag : tags) {
        for (AnimatorStateInfoSet* set : StateInfos) set->RemoveStateInfo(tag, state.Layer);
    }
    OnStateExitEvent(std::vector<std::string>(tags));
}

namespace {

const StateBehaviourKind kind{"tags", [](std::span<const std::string> words) -> std::unique_ptr<StateBehaviour> {
                                  auto tag = std::make_unique<AnimatorTag>();
                                  if (!words.empty()) tag->tags.assign(words.begin(), words.end());
                                  return tag;
                              }};

}  // namespace

}  // namespace game
