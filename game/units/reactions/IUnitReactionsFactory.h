/*
 * Interface that builds a reaction for a unit from the reaction's runtime type information.
 */
#pragma once
#include <memory>

namespace game {

class IUnit;
class IUnitReaction;

class IUnitReactionsFactory {
public:
    virtual ~IUnitReactionsFactory() = default;
    virtual std::shared_ptr<IUnitReaction> Build(const std::type_info& reactionType, IUnit* unit) = 0;  // may be none
};

}  // namespace game
