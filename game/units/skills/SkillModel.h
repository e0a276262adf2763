#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// The data of a skill: an authored asset.
struct SkillModel {
    virtual ~SkillModel() = default;
    virtual const std::string& SkillKey() const = 0;

    std::string key;
    std::string skillFamily;  // the input action that triggers the family

    DESCRIBED(SkillModel)
};

}  // namespace game
