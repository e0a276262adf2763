/*
 * Describes the squad as an observable collection of members. They are handed out as plain
 * pointers without ownership, so don't keep one beyond the removal of its hero.
 */
#pragma once
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

struct CharacterId;

/// One of the heroes that the player can switch between.
class IHeroSquadMember {
public:
    virtual ~IHeroSquadMember() = default;
    virtual bool IsSelected() const = 0;
    virtual bool HasUltimate() const = 0;
    virtual const game::CharacterId& CharacterId() const = 0;
    // Can be written through the reference; with persistent health, HeroSquadMember also passes
    // each change to its character set.
    virtual ReactiveProperty<float>& HealthNormalized() = 0;  // 0 to 1
};
class IHeroSquad {
public:
    virtual ~IHeroSquad() = default;
    virtual IReadOnlyReactiveCollection<IHeroSquadMember*>& Members() = 0;
    virtual void AddMember(const CharacterId& characterId) = 0;
    virtual void RemoveMember(const CharacterId& characterId) = 0;
    virtual IHeroSquadMember* FindMember(const CharacterId& characterId) const = 0;  // nullptr: none
};

}  // namespace game
