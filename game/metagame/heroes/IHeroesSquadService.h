/*
 * Offers what can be done with the squad during play. The Try methods answer with a value that
 * names the reason for a refusal, so callers should look at the result; the methods that change
 * health return nothing. Changes of the selection and of the members can be followed through the
 * event and the collection.
 */
#pragma once
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct CharacterId;
class IHeroSquadMember;

enum class UpdateSquadResponse { Success, CharacterLocked, SquadFull, SquadCantBeEmpty, AlreadyAdded };
// The values are repeated here by name, so a new one has to be added in both places.
DESCRIBE_ENUM(UpdateSquadResponse, Success, CharacterLocked, SquadFull, SquadCantBeEmpty, AlreadyAdded)
enum class SelectSquadHeroResponse { Success, MemberNotExist, Dead, SquadDead, AlreadySelected };
DESCRIBE_ENUM(SelectSquadHeroResponse, Success, MemberNotExist, Dead, SquadDead, AlreadySelected)

class IHeroesSquadService {
public:
    virtual ~IHeroesSquadService() = default;
    virtual bool IsInitialized() const = 0;
    // Only a view: the strings belong to someone else and must outlive its use.
    virtual std::span<const std::string> AvailableToInterruptFamilies() const = 0;
    virtual Event<const CharacterId&>& CharacterSelected() = 0;
    virtual IReadOnlyReactiveCollection<IHeroSquadMember*>& Members() = 0;
    // Unlike IHeroSquad::FindMember, which answers a missing member with nullptr.
    virtual IHeroSquadMember* SelectedMember() const = 0;  // an error when there is none
    virtual const CharacterId& PreviousCharacterId() const = 0;
    virtual UpdateSquadResponse TryAddMember(const CharacterId& characterId) = 0;
    virtual UpdateSquadResponse TryRemoveMember(const CharacterId& characterId) = 0;
    virtual SelectSquadHeroResponse TrySelectMember(const CharacterId& characterId) = 0;
    virtual SelectSquadHeroResponse TrySelectFirstAliveMember() = 0;
    virtual void RestoreMemberHealth(const CharacterId& characterId) = 0;
    virtual void RestoreSquadHealth() = 0;
    virtual void SetSelectedMemberHealth(float amount) = 0;  // 0 to 1
};

}  // namespace game
