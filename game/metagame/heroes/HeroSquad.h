/*
 * Declares the squad and its members, both built on top of saved state that they share through
 * shared pointers. The squad owns the member objects and hands them out as plain interface
 * pointers, which end with the member's removal or with the squad. The order of the fields matters
 * in both classes, for construction as well as destruction.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/Subscription.h"
#include "game/metagame/entities/IHasState.h"
#include "game/metagame/heroes/CharacterSet.h"
#include "game/metagame/heroes/IHeroSquad.h"

namespace game {

class ICharacterConfiguration;
class IPersistentHealthConfiguration;
struct HeroSquadMemberState;
struct HeroSquadState;

class HeroSquadMember final : public Lifetime, public IHeroSquadMember, public IHasState<HeroSquadMemberState> {
public:
    /// With persistent health its wounds are kept in the character set; without, it starts at full health.
    HeroSquadMember(std::shared_ptr<HeroSquadMemberState> state, const CharacterSet& characterSet,
                    bool hasPersistentHealth);

    bool IsSelected() const override;
    bool HasUltimate() const override;
    const game::CharacterId& CharacterId() const override;
    ReactiveProperty<float>& HealthNormalized() override { return _healthNormalized; }
    // Not part of IHeroSquadMember, so it can't be reached through the pointers that the squad
    // hands out.
    ReactiveProperty<float>& AttackPower() { return _attackPower; }
    const std::shared_ptr<HeroSquadMemberState>& State() const override { return _state; }

private:
    CharacterSet _characterSet;
    std::shared_ptr<HeroSquadMemberState> _state;
    // Its starting value is read through _characterSet and _state, so it must stay declared after
    // both.
    ReactiveProperty<float> _healthNormalized;
    ReactiveProperty<float> _attackPower;
    // Empty without persistent health. As the last field it is destroyed first, before the fields
    // that its callback uses.
    Subscription _keepsHealth;
};

/// The heroes of the squad, stored in their saved list. Whoever changes the squad also saves.
class HeroSquad final : public IHeroSquad {
public:
    // The character configuration is needed only during construction; the persistent health
    // configuration is kept by reference, so it must not be null and must outlive the squad.
    HeroSquad(std::shared_ptr<HeroSquadState> state, CharacterSet characterSet,
              ICharacterConfiguration* characterConfiguration,
              IPersistentHealthConfiguration* persistentHealthConfiguration);

    IReadOnlyReactiveCollection<IHeroSquadMember*>& Members() override { return _members; }
    void AddMember(const CharacterId& characterId) override;  // must not be a member yet
    void RemoveMember(const CharacterId& characterId) override;
    IHeroSquadMember* FindMember(const CharacterId& characterId) const override;

private:
    void Show(const std::shared_ptr<HeroSquadMemberState>& state);

    std::shared_ptr<HeroSquadState> _state;
    CharacterSet _characterSet;
    IPersistentHealthConfiguration& _persistentHealthConfiguration;
    // Declared before _members, so the objects are still there while the list of pointers to them
    // is being destroyed.
    std::vector<Owned<HeroSquadMember>> _ownedMembers;
    ReactiveCollection<IHeroSquadMember*> _members;
};

}  // namespace game
