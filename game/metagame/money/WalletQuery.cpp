#include <string>

#include "engine/base/JsonWriter.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {
namespace {

template <class Kind, class Key> std::string ByKey(const std::vector<std::shared_ptr<Kind>>& entries, Key Kind::*key) {
    std::string text;
    for (const auto& entry : entries) {
        text +=
            (text.empty() ? "" : ", ") + JsonText((entry.get()->*key).Text()) + ": " + std::to_string(entry->Amount());
    }
    return "{" + text + "}";
}

/// {"Cash": 30, …, "Chests": {"street": 1}}
std::string DescribeWallet(IObjectResolver& game, std::string_view) {
    const InventoryState& wallet = game.Resolve<IGameStateStorage>()->Get()->Inventory;
    auto amount = [](const char* name, const Resource& resource) {
        return "\"" + std::string(name) + "\": " + std::to_string(resource.Amount()) + ", ";
    };
    return "{" + amount("Cash", wallet.Cash) + amount("SafeCash", wallet.SafeCash) +
           amount("HeroTokens", wallet.HeroTokens) + amount("AdTokens", wallet.AdTokens) +
           amount("InterstitialAdTokens", wallet.InterstitialAdTokens) +
           "\"CharacterParts\": " + ByKey(wallet.CharacterParts, &CharacterParts::CharacterId) +
           ", \"CharacterShards\": " + ByKey(wallet.CharacterShards, &CharacterShards::CharacterId) +
           ", \"Chests\": " + ByKey(wallet.Chests, &ChestSet::ChestId) + "}";
}
const Query s_wallet{"wallet", "what the player owns", &DescribeWallet};

}  // namespace
}  // namespace game
