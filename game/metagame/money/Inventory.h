/*
 * Gives access to the parts of an InventoryState. Single resources are handed out as references,
 * while shards, parts and chests are lists searched by id.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/metagame/state/InventoryStates.h"

namespace game {

/// What the player carries. Wraps the saved record and keeps nothing itself.
class Inventory {
public:
    explicit Inventory(std::shared_ptr<InventoryState> state);

    // The method is const but the reference is not: writing to it changes the saved record
    // directly.
    game::Cash& Cash() const { return _state->Cash; }
    game::SafeCash& SafeCash() const { return _state->SafeCash; }
    HeroToken& HeroTokens() const { return _state->HeroTokens; }
    AdToken& AdTokens() const { return _state->AdTokens; }
    InterstitialAdToken& InterstitialAdTokens() const { return _state->InterstitialAdTokens; }
    // Entries can't be added or removed through this list, but the entries themselves can still be
    // changed.
    const std::vector<std::shared_ptr<game::CharacterShards>>& CharacterShards() const {
        return _state->CharacterShards;
    }
    const std::vector<std::shared_ptr<game::CharacterParts>>& CharacterParts() const { return _state->CharacterParts; }
    const std::vector<std::shared_ptr<ChestSet>>& Chests() const { return _state->Chests; }

    // Adds one with amount 0 if there is none.
    game::CharacterShards& GetCharacterShards(CharacterId characterId);
    game::CharacterParts& GetCharacterParts(CharacterId characterId);
    ChestSet& GetChests(ChestId chestId);

    void AddCharacterShards(const game::CharacterShards& characterShards);
    void AddCharacterParts(const game::CharacterParts& characterParts);
    void AddChests(const ChestSet& chestSet);
    // The caller makes sure that there is enough.
    void TakeCharacterShards(const game::CharacterShards& characterShards);
    void TakeCharacterParts(const game::CharacterParts& characterParts);
    void TakeChests(const ChestSet& chestSet);

private:
    // Checked for null in the constructor. Copies of an Inventory share this record, so a change
    // through one shows in the others.
    std::shared_ptr<InventoryState> _state;
};

}  // namespace game
