/*
 * Keeps three lists in step: the saved entries, the member objects that the squad owns, and the
 * observable list of pointers to those objects. Show turns one saved entry into an object and
 * publishes it, both when the squad is built and when a hero is added; RemoveMember takes a hero
 * out of all three. With persistent health, a member starts from the health in its character set
 * and writes each change back there.
 */
#include "game/metagame/heroes/HeroSquad.h"

#include <algorithm>

#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterConfiguration.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

// The health is looked up through _state because the state parameter has already been moved from
// by then.
HeroSquadMember::HeroSquadMember(std::shared_ptr<HeroSquadMemberState> state, const CharacterSet& characterSet,
                                 bool hasPersistentHealth)
    : _characterSet(characterSet),
      _state(std::move(state)),
      _healthNormalized(hasPersistentHealth ? _characterSet.GetCharacterHealthNormalized(_state->CharacterId) : 1) {
    // Without persistent health nothing is subscribed, so health changes stay in this object and
    // end with it.
    if (!hasPersistentHealth) return;
    _keepsHealth = _healthNormalized.SubscribeToChanges(
        {this,
         [this](const float& health) { _characterSet.SetCharacterHealthNormalized(_state->CharacterId, health); }});
}

bool HeroSquadMember::IsSelected() const {
    std::shared_ptr<Character> selected = _characterSet.SelectedCharacter();
    return selected != nullptr && selected->Id() == _state->CharacterId;
}
bool HeroSquadMember::HasUltimate() const { return _characterSet.HasUnlockedUltimates(_state->CharacterId); }
const CharacterId& HeroSquadMember::CharacterId() const { return _state->CharacterId; }

HeroSquad::HeroSquad(std::shared_ptr<HeroSquadState> state, CharacterSet characterSet,
                     ICharacterConfiguration* characterConfiguration,
                     IPersistentHealthConfiguration* persistentHealthConfiguration)
    : _state(std::move(state)),
      _characterSet(std::move(characterSet)),
      _persistentHealthConfiguration(*persistentHealthConfiguration) {
    for (const auto& member : _state->Members) {
        if (characterConfiguration->IsExists(member->CharacterId)) Show(member);  // those of another version stay saved
    }
}

void HeroSquad::Show(const std::shared_ptr<HeroSquadMemberState>& state) {
    _ownedMembers.push_back(MakeOwned<HeroSquadMember>(state, _characterSet, _persistentHealthConfiguration.Enabled()));
    // The published pointer refers to the object itself, not to its slot in _ownedMembers, so it
    // stays valid when that vector grows.
    _members.Add(_ownedMembers.back().get());
}

void HeroSquad::AddMember(const CharacterId& characterId) {
    auto& members = _state->Members;
    auto saved = std::find_if(members.begin(), members.end(),
                              [&](const auto& member) { return member->CharacterId == characterId; });
    // A hero skipped by the constructor still has its saved entry. Reusing it avoids a second
    // entry for the same hero.
    if (saved != members.end()) return Show(*saved);
    members.push_back(std::make_shared<HeroSquadMemberState>());
    members.back()->CharacterId = characterId;
    Show(members.back());
}

void HeroSquad::RemoveMember(const CharacterId& characterId) {
    auto found = std::find_if(_ownedMembers.begin(), _ownedMembers.end(),
                              [&](const auto& member) { return member->CharacterId() == characterId; });
    // Only shown members are searched, so a saved hero that was skipped on loading isn't removed
    // and keeps its entry.
    if (found == _ownedMembers.end()) return;
    // Takes over ownership before the erase, which would otherwise destroy the object while
    // _members still points to it. It now lives until the end of this method, after its pointer is
    // gone from _members.
    Owned<HeroSquadMember> removed = std::move(*found);
    _ownedMembers.erase(found);
    std::erase(_state->Members, removed->State());
    _members.Remove(removed.get());
}

IHeroSquadMember* HeroSquad::FindMember(const CharacterId& characterId) const {
    for (IHeroSquadMember* member : _members.Items()) {
        if (member->CharacterId() == characterId) return member;
    }
    return nullptr;
}

}  // namespace game
