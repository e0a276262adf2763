#pragma once
#include <memory>

#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/common/Ids.h"
#include "game/metagame/heroes/IHeroesSquadService.h"

namespace game {

class HeroSquad;
class ICharacterConfiguration;
class ICharacterService;
class ICharacterSetFactory;
class IGameStateStorage;
class IHeroSquadConfiguration;
class IPersistentHealthConfiguration;
class IPlayerProvider;

/// The heroes that go into the city together. One of them is always the played one.
class HeroSquadService final : public Implements<IHeroesSquadService, INeedInitialize> {
public:
    HeroSquadService(IGameStateStorage* gameStateStorage, IHeroSquadConfiguration* configuration,
                     ICharacterService* characterService, ICharacterSetFactory* characterSetFactory,
                     ICharacterConfiguration* characterConfiguration,
                     IPersistentHealthConfiguration* persistentHealthConfiguration, IPlayerProvider* playerProvider);
    ~HeroSquadService() override;
    void Initialize() override;

    bool IsInitialized() const override { return _isInitialized; }
    std::span<const std::string> AvailableToInterruptFamilies() const override;
    Event<const CharacterId&>& CharacterSelected() override { return _characterSelected; }
    IReadOnlyReactiveCollection<IHeroSquadMember*>& Members() override;
    IHeroSquadMember* SelectedMember() const override;
    const CharacterId& PreviousCharacterId() const override { return _previousCharacterId; }
    UpdateSquadResponse TryAddMember(const CharacterId& characterId) override;
    UpdateSquadResponse TryRemoveMember(const CharacterId& characterId) override;
    SelectSquadHeroResponse TrySelectMember(const CharacterId& characterId) override;
    SelectSquadHeroResponse TrySelectFirstAliveMember() override;
    void RestoreMemberHealth(const CharacterId& characterId) override;
    void RestoreSquadHealth() override;
    void SetSelectedMemberHealth(float amount) override;

private:
    HeroSquad& Squad() const;  // throws before Initialize
    IHeroSquadMember* FindSelected() const;
    void Validate();
    void Select(CharacterId characterId);

    IGameStateStorage* _gameStateStorage;
    IHeroSquadConfiguration* _configuration;
    ICharacterService* _characterService;
    ICharacterSetFactory* _characterSetFactory;
    ICharacterConfiguration* _characterConfiguration;
    IPersistentHealthConfiguration* _persistentHealthConfiguration;
    IPlayerProvider* _playerProvider;
    std::unique_ptr<HeroSquad> _squad;
    Event<const CharacterId&> _characterSelected;
    bool _isInitialized = false;
    CharacterId _previousCharacterId;
};

}  // namespace game
