// What play scripts ask of free-play events.
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"

namespace game {
namespace {

bool IsEventRunning(IObjectResolver& game, std::string_view) {
    return game.Resolve<IGlobalActivitiesProvider>()->IsFreePlayEventRunning().Value();
}
const Query s_freePlayEvent{"freePlayEvent", "whether an event of the free play goes on", &IsEventRunning};

}  // namespace
}  // namespace game
