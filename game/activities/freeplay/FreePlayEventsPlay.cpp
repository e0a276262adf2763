// What play scripts ask of free-play events.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"

namespace game {
namespace {

/// Whether one goes on.
const Query s_freePlayEvent{
    "freePlayEvent", [](IObjectResolver& game, std::string_view) {
        return std::string(game.Resolve<IGlobalActivitiesProvider>()->IsFreePlayEventRunning().Value() ? "true"
                                                                                                       : "false");
    }};

}  // namespace
}  // namespace game
