/*
 * Answers the query "wallet" with the amounts the player owns, read straight from the game state:
 * single numbers for the plain kinds, and maps for the kinds that have an entry per character or
 * chest.
 */
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {
namespace {

using Amounts = OrderedMap<std::string, int>;  // by character or kind of chest

// Has to stay an aggregate with its fields in this order, because DescribeWallet fills it with
// designated initializers.
struct WalletAnswer {
    DESCRIBED(WalletAnswer)
    int Cash = 0, SafeCash = 0, HeroTokens = 0, AdTokens = 0, InterstitialAdTokens = 0;
    Amounts CharacterParts, CharacterShards, Chests;
};
DESCRIBE(WalletAnswer, Cash, SafeCash, HeroTokens, AdTokens, InterstitialAdTokens, CharacterParts, CharacterShards,
         Chests)

template <class Kind, class Key> Amounts ByKey(const std::vector<std::shared_ptr<Kind>>& entries, Key Kind::*key) {
    Amounts amounts;
    // Keys are compared as text; if two entries share one, the later amount replaces the earlier.
    for (const auto& entry : entries) amounts[(entry.get()->*key).Text()] = entry->Amount();
    return amounts;
}

// The second parameter has no name, as the answer doesn't depend on it.
WalletAnswer DescribeWallet(IObjectResolver& game, std::string_view) {
    const InventoryState& wallet = game.Resolve<IGameStateStorage>()->Get()->Inventory;
    return {.Cash = wallet.Cash.Amount(),
            .SafeCash = wallet.SafeCash.Amount(),
            .HeroTokens = wallet.HeroTokens.Amount(),
            .AdTokens = wallet.AdTokens.Amount(),
            .InterstitialAdTokens = wallet.InterstitialAdTokens.Amount(),
            .CharacterParts = ByKey(wallet.CharacterParts, &CharacterParts::CharacterId),
            .CharacterShards = ByKey(wallet.CharacterShards, &CharacterShards::CharacterId),
            .Chests = ByKey(wallet.Chests, &ChestSet::ChestId)};
}
const Query s_wallet{"wallet", "what the player owns", &DescribeWallet};

}  // namespace
}  // namespace game
