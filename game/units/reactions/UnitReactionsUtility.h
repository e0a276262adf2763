#pragma once
#include <memory>
#include <span>
#include <typeinfo>

namespace game {

class IUnit;
class IUnitReaction;
class UnitReactionData;

/// Finds the reaction for a kind of data.
struct UnitReactionsUtility {
    struct Kind {
        const std::type_info& Reaction;
        const std::type_info& Data;
        std::shared_ptr<IUnitReaction> (*Make)(IUnit* unit);
    };
    static std::span<const Kind> Kinds();
    static const std::type_info* GetReactionType(const UnitReactionData& data);  // nullptr: there is none
};

}  // namespace game
