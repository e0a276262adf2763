/*
 * Interface for starting a unit's reactions from a list of data objects, asking which ones are
 * active and interrupting them together.
 */
#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "game/units/skills/SkillStatus.h"

namespace game {
using namespace engine;

class IUnitReaction;
class UnitReactionData;

class IUnitReactionManager {
public:
    virtual ~IUnitReactionManager() = default;
    virtual Event<IUnitReaction*, SkillStatus>& ReactionSwitchState() = 0;
    virtual bool HasActive() const = 0;
    virtual int ActiveReactionsAmount() const = 0;
    virtual std::vector<IUnitReaction*> ActiveReactions() const = 0;
    virtual std::vector<IUnitReaction*> StoredSequence() const = 0;
    virtual void InterruptAll() = 0;
    // The span only views the caller's array, so keeping data beyond the call takes a copy of its
    // shared_ptr.
    virtual void TryStart(std::span<const std::shared_ptr<UnitReactionData>> reactions) = 0;
    template <class Reaction> IUnitReaction* GetReaction() { return GetReaction(typeid(Reaction)); }
    virtual IUnitReaction* GetReaction(const std::type_info& reactionType) = 0;
};

}  // namespace game
