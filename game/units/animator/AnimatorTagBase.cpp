#include "game/units/animator/AnimatorTagBase.h"

#include <algorithm>

namespace game {

void AnimatorTagBase::AddStateInfoListener(AnimatorStateInfoSet* set) {
    if (std::find(StateInfos.begin(), StateInfos.end(), set) == StateInfos.end()) StateInfos.push_back(set);
}

void AnimatorTagBase::RemoveStateInfoListener(AnimatorStateInfoSet* set) { std::erase(StateInfos, set); }

}  // namespace game
