/*
 * Keeps the one table that ties a data type to its reaction type and to a function that creates
 * the reaction. The manager and the factory both read it, so they agree on which kinds exist.
 */
#include "game/units/reactions/UnitReactionsUtility.h"

#include "engine/base/Owned.h"
#include "game/units/reactions/HitReactions.h"
#include "game/units/reactions/KnockdownReactions.h"

namespace game {
namespace {

template <class Reaction, class Data> constexpr UnitReactionsUtility::Kind KindOf() {
    // The references stay valid because type_info objects last until the program ends. A lambda
    // without captures converts to the plain function pointer Make.
    return {typeid(Reaction), typeid(Data),
            [](IUnit* unit) -> std::shared_ptr<IUnitReaction> { return MakeShared<Reaction>(unit); }};
}

// Units create their reactions in this order.
const UnitReactionsUtility::Kind s_kinds[] = {
    KindOf<AddPassiveSkillReaction, AddPassiveSkillReactionData>(),
    KindOf<GroundHitReaction, GroundHitReactionData>(),
    KindOf<HitReaction, HitReactionData>(),
    KindOf<StunnReaction, StunnReactionData>(),
    KindOf<KnockdownReaction, KnockdownReactionData>(),
    KindOf<FallDownReaction, FallDownReactionData>(),
    KindOf<DropWeaponReaction, DropWeaponReactionData>(),
    KindOf<StandUpReaction, StandUpReactionData>(),
};

}  // namespace

std::span<const UnitReactionsUtility::Kind> UnitReactionsUtility::Kinds() { return s_kinds; }

const std::type_info* UnitReactionsUtility::GetReactionType(const UnitReactionData& data) {
    for (const Kind& kind : s_kinds) {
        // typeid looks at the object behind the reference, as UnitReactionData has virtual
        // methods. The match is exact: a class derived from a listed data type isn't found.
        if (kind.Data == typeid(data)) return &kind.Reaction;
    }
    return nullptr;
}

}  // namespace game
