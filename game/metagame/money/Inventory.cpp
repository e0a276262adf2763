/*
 * Finds character shards, character parts and chests in the saved record by their id. The Get
 * methods share one search that adds a missing entry, and the Add and Take methods go through
 * them, so the entry needn't exist beforehand.
 */
#include "game/metagame/money/Inventory.h"

#include "game/common/AssertUtils.h"

namespace game {

namespace {

// The result refers to the object behind the shared pointer, not to the list's slot, so it stays
// valid when the list grows.
template <class Kind> Kind& FindOrAdd(std::vector<std::shared_ptr<Kind>>& list, const Kind& identity) {
    for (const auto& entry : list) {
        if (identity.IsMatch(*entry)) return *entry;
    }
    // The identity itself is copied as the new entry, which is why the Get methods pass one with
    // amount 0.
    return *list.emplace_back(std::make_shared<Kind>(identity));
}

}  // namespace

Inventory::Inventory(std::shared_ptr<InventoryState> state) : _state(AssertUtils::NotNull(state, "state")) {}

game::CharacterShards& Inventory::GetCharacterShards(CharacterId characterId) {
    return FindOrAdd(_state->CharacterShards, game::CharacterShards(characterId, 0));
}
game::CharacterParts& Inventory::GetCharacterParts(CharacterId characterId) {
    return FindOrAdd(_state->CharacterParts, game::CharacterParts(characterId, 0));
}
ChestSet& Inventory::GetChests(ChestId chestId) { return FindOrAdd(_state->Chests, ChestSet(chestId, 0)); }

void Inventory::AddCharacterShards(const game::CharacterShards& characterShards) {
    GetCharacterShards(characterShards.CharacterId).Add(characterShards);
}
void Inventory::AddCharacterParts(const game::CharacterParts& characterParts) {
    GetCharacterParts(characterParts.CharacterId).Add(characterParts);
}
void Inventory::AddChests(const ChestSet& chestSet) { GetChests(chestSet.ChestId).Add(chestSet); }

void Inventory::TakeCharacterShards(const game::CharacterShards& characterShards) {
    GetCharacterShards(characterShards.CharacterId).Subtract(characterShards);
}
void Inventory::TakeCharacterParts(const game::CharacterParts& characterParts) {
    GetCharacterParts(characterParts.CharacterId).Subtract(characterParts);
}
void Inventory::TakeChests(const ChestSet& chestSet) { GetChests(chestSet.ChestId).Subtract(chestSet); }

}  // namespace game
