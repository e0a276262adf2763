#include "game/common/scene/AnimatorStateBehaviours.h"

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/base/Type.h"
#include "engine/scene/SceneObject.h"
#include "game/common/random/RandomServiceProvider.h"

namespace game {

void AnimatorRandomStateMachineBehaviour::OnStateEntered(Animator& animator, const AnimatorState& state) {
    int index = RandomServiceProvider::GetDefault()->Range(0, static_cast<int>(_statesNames.size()));
    animator.SetInt(NameHash(_triggerName + "Id"), index);
    int chosen = _statesNames.at(static_cast<std::size_t>(index));
    if (chosen != state.Name) animator.Play(chosen, state.Layer);
}

void GameObjectEnableStateMachineBehaviour::Set(Animator& animator, bool on) const {
    Transform* bone = animator.Bone(_targetBone);
    Transform* attachment = bone == nullptr ? nullptr : bone->Find(_gameObjectName);
    if (attachment != nullptr) attachment->Object().SetActive(on);
}

namespace {

std::unique_ptr<StateBehaviour> MakeRandom(std::span<const std::string> words) {
    if (words.size() < 2) throw ArgumentError("random PARAMETER STATE… is expected");
    std::vector<int> states;
    for (const std::string& state : words.subspan(1)) states.push_back(NameHash(state));
    return std::make_unique<AnimatorRandomStateMachineBehaviour>(words[0], std::move(states));
}

std::unique_ptr<StateBehaviour> MakeAttachment(std::span<const std::string> words) {
    if (words.size() != 3 || (words[2] != "on" && words[2] != "off")) {
        throw ArgumentError("attachment BONE NAME on|off is expected");
    }
    for (const EnumValue& bone : TypeOf<HumanBone>().Values()) {
        if (bone.Name != words[0]) continue;
        return std::make_unique<GameObjectEnableStateMachineBehaviour>(static_cast<HumanBone>(bone.Value), words[1],
                                                                       words[2] == "on");
    }
    throw ArgumentError("There is no bone " + words[0]);
}

const StateBehaviourKind s_random{"random", &MakeRandom};
const StateBehaviourKind s_attachment{"attachment", &MakeAttachment};

}  // namespace
}  // namespace game
