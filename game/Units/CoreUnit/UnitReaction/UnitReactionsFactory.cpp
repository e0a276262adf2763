#include "game/Units/CoreUnit/UnitReaction/UnitReactionsFactory.h"

#include "engine/base/TypeName.h"
#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/UnitReaction/IUnitReaction.h"
#include "game/Units/CoreUnit/UnitReaction/UnitReactionsUtility.h"

namespace game {

BINDING(UnitReactionsFactory) { builder.Bind<IUnitReactionsFactory, UnitReactionsFactory>(); }

std::shared_ptr<IUnitReaction> UnitReactionsFactory::Build(const std::type_info& reactionType, IUnit* unit) {
    for (const UnitReactionsUtility::Kind& kind : UnitReactionsUtility::Kinds()) {
        if (kind.Reaction == reactionType) return kind.Make(unit);
    }
    DevLogs::LogError("The unit reaction of type " + ShortNameOf(reactionType) + " is not supported yet.");
    return nullptr;
}

}  // namespace game
