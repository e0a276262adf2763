#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// What a kind of skill is made from: an authored asset.
struct SkillModel {
    virtual ~SkillModel() = default;
    virtual const std::string& SkillKey() const = 0;

    std::string key;
    std::string skillFamily;  // the input action that the family answers to

    DESCRIBED(SkillModel)
};

}  // namespace game
