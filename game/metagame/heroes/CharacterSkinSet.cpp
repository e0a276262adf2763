/*
 * Manages the skins in a character's state record. Skin objects are made by the factory for each
 * query and share the stored records, so the state is the one place where ownership, order and
 * selection are kept. Records of skins that the configuration doesn't know stay stored but are
 * left out of the results.
 */
#include "game/metagame/heroes/CharacterSkinSet.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterSkinFactory.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

CharacterSkinSet::CharacterSkinSet(std::shared_ptr<CharacterSkinSetState> state,
                                   ICharacterSkinFactory* characterSkinFactory)
    : _state(AssertUtils::NotNull(state, "state")),
      _characterSkinFactory(AssertUtils::NotNull(characterSkinFactory, "characterSkinFactory")) {}

std::vector<std::shared_ptr<CharacterSkin>> CharacterSkinSet::Skins() const {
    std::vector<std::shared_ptr<CharacterSkin>> skins;
    for (const auto& state : _state->Skins) {
        if (_characterSkinFactory.Knows(state->Id)) skins.push_back(_characterSkinFactory.Create(state));
    }
    return skins;
}

// Gives nullptr both for a skin that isn't owned and for an owned one that the configuration
// doesn't know, so HasSkin and CanSelectSkin are false in both cases.
std::shared_ptr<CharacterSkin> CharacterSkinSet::FindSkin(CharacterSkinId characterSkinId) const {
    AssertUtils::NotEmpty(characterSkinId, "characterSkinId");
    if (!_characterSkinFactory.Knows(characterSkinId)) return nullptr;
    for (const auto& state : _state->Skins) {
        if (state->Id == characterSkinId) return _characterSkinFactory.Create(state);
    }
    return nullptr;
}

// FindSkin asserts that the id isn't empty, so a skin has to be selected before this is called.
std::shared_ptr<CharacterSkin> CharacterSkinSet::SelectedSkin() const { return FindSkin(_state->SelectedSkin); }

void CharacterSkinSet::SelectSkin(CharacterSkinId characterSkinId) {
    if (!CanSelectSkin(characterSkinId)) {
        throw InvalidOperationError(
            Format("The character skin with id {0} can't be selected now", *characterSkinId.Value()));
    }
    _state->SelectedSkin = characterSkinId;
    // Moves the chosen skin to the front and keeps the order of the others: with A, B, C stored,
    // selecting C gives C, A, B.
    std::ranges::stable_partition(_state->Skins, [&](const auto& skin) { return skin->Id == characterSkinId; });
}

std::shared_ptr<CharacterSkin> CharacterSkinSet::AddSkin(CharacterSkinId characterSkinId) {
    if (std::shared_ptr<CharacterSkin> known = FindSkin(characterSkinId)) return known;
    std::shared_ptr<CharacterSkin> skin = _characterSkinFactory.Create(characterSkinId);
    // Stores the record of the returned skin, so the two stay linked.
    _state->Skins.push_back(skin->State());
    // The size is taken after the push, so 1 means that this record is the first.
    if (_state->Skins.size() == 1) _state->SelectedSkin = characterSkinId;
    return skin;
}

}  // namespace game
