/*
 * Creates reaction objects on request by looking the type up in the table of UnitReactionsUtility,
 * so a new kind of reaction is added there and not here.
 */
#include "game/units/reactions/UnitReactionsFactory.h"

#include "engine/base/TypeName.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/units/reactions/IUnitReaction.h"
#include "game/units/reactions/UnitReactionsUtility.h"

namespace game {

BINDING(UnitReactionsFactory) { builder.Bind<IUnitReactionsFactory, UnitReactionsFactory>(); }

std::shared_ptr<IUnitReaction> UnitReactionsFactory::Build(const std::type_info& reactionType, IUnit* unit) {
    for (const UnitReactionsUtility::Kind& kind : UnitReactionsUtility::Kinds()) {
        if (kind.Reaction == reactionType) return kind.Make(unit);
    }
    // Reported by null, not by an exception; UnitReactionManager turns the null into one.
    DevLogs::LogError("The unit reaction of type " + ShortNameOf(reactionType) + " is not supported yet.");
    return nullptr;
}

}  // namespace game
