// Lets play scripts run through the actions of an interaction.
#include <memory>
#include <vector>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/program/Script.h"
#include "engine/scene/Assets.h"
#include "game/units/interactions/IInteractionAction.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

struct YardInteraction {
    std::vector<std::shared_ptr<IInteractionActionConfig>> Actions;

    DESCRIBED(YardInteraction)
};
DESCRIBE(YardInteraction, Actions)

Task<> Interact() {
    // The list of actions comes from an asset, so the sequence can change without a change to this
    // code.
    const auto* interaction = Assets::Load<YardInteraction>("YardInteraction");
    for (std::size_t i = 0; i < interaction->Actions.size(); ++i) {
        // Built just before its turn and held by this pointer until its task has ended.
        const std::shared_ptr<IInteractionAction> action =
            Query::Game().Resolve<IInteractionActionFactory>()->Build(*interaction->Actions[i], nullptr);
        // Awaited, so the next action starts after this one has finished. The default token means
        // that nothing cancels the sequence from here.
        co_await action->InvokeAsync(Query::Game().Resolve<IPlayerProvider>()->Player(), CancellationToken());
    }
}
Task<> BeginInteraction(ScriptArguments) {
    // The script step ends at once, while the actions run on over the following frames.
    Interact().Forget();
    co_return;
}
const ScriptStep s_interact{"yardInteract", "", "the screen darkens, and clears again after a moment",
                            &BeginInteraction};

}  // namespace
}  // namespace game
