/*
 * Declares the factory that makes a new reaction object per call; keeping and reusing them is the
 * caller's job.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/units/reactions/IUnitReactionsFactory.h"

namespace game {
using namespace engine;

class UnitReactionsFactory final : public Implements<IUnitReactionsFactory> {
public:
    std::shared_ptr<IUnitReaction> Build(const std::type_info& reactionType, IUnit* unit) override;
};

}  // namespace game
