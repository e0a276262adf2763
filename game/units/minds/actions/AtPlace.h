#pragma once
#include "game/planner/IAction.h"
#include "game/units/minds/WorldStateUtility.h"

namespace game {

/// An action done at the place in its settings: the plan first brings the NPC there.
template <class Base> class AtPlace : public Base {
public:
    using Base::Base;
    const WorldState& GetPreconditions(const ActionStackData& stackData) override {
        using Keys = WorldStateUtility;
        this->_preconditions->Set(Keys::IsAtPosition, stackData.settings->Get(Keys::TargetPosition));
        return *this->_preconditions;
    }
};

}  // namespace game
