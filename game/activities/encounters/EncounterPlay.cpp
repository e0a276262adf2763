/*
 * Answers the "encounter" query with the current encounter's id as JSON text, and falls back to a
 * default text instead of failing when there is none.
 */
#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/activities/encounters/IEncountersService.h"

namespace game {
namespace {

std::string DescribeEncounter(IObjectResolver& game, std::string_view) {
    return JsonText(game.Resolve<IEncountersService>()->CurrentEncounterId().value_or(""));
}
const Query s_encounter{"encounter", "who needs help nearby: the mission's name, such as Encounter/MillMuggers",
                        &DescribeEncounter};

}  // namespace
}  // namespace game
