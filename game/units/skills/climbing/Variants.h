#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Vector.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/skills/IActiveSkill.h"

namespace game {

inline bool IsWithin(float value, Vector2 range) {
    return value >= std::min(range.x, range.y) && value <= std::max(range.x, range.y);
}

/// A random one of the suitable variants; nullptr: none.
template <class Variant, class Suits> const Variant* AnyVariant(const std::vector<Variant>& variants, Suits suits) {
    std::vector<const Variant*> suitable;
    for (const Variant& variant : variants) {
        if (suits(variant)) suitable.push_back(&variant);
    }
    return suitable.empty() ? nullptr : RandomUtility::GetRandom(suitable);
}

/// The arguments of a skill that can't be used without them.
template <class Arguments> const Arguments& ArgumentsOf(const SkillArguments* args, const std::string& name) {
    if (args == nullptr) throw ArgumentNullError(name);
    const auto* typed = dynamic_cast<const Arguments*>(args);
    if (typed == nullptr) throw ArgumentError("Argument type is not valid: " + name);
    return *typed;
}

}  // namespace game
