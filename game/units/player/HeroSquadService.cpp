#include "game/units/player/HeroSquadService.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/Binding.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/HeroSquad.h"
#include "game/metagame/heroes/ICharacterService.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/heroes/IHeroSquadConfiguration.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/player/PlayerHealthUtility.h"

namespace game {

BINDING(HeroSquadService) { builder.BindInterfacesTo<HeroSquadService>(); }

HeroSquadService::HeroSquadService(IGameStateStorage* gameStateStorage, IHeroSquadConfiguration* configuration,
                                   ICharacterService* characterService, ICharacterSetFactory* characterSetFactory,
                                   ICharacterConfiguration* characterConfiguration,
                                   IPersistentHealthConfiguration* persistentHealthConfiguration,
                                   IPlayerProvider* playerProvider)
    : _gameStateStorage(gameStateStorage),
      _configuration(configuration),
      _characterService(characterService),
      _characterSetFactory(characterSetFactory),
      _characterConfiguration(characterConfiguration),
      _persistentHealthConfiguration(persistentHealthConfiguration),
      _playerProvider(playerProvider) {}
HeroSquadService::~HeroSquadService() = default;

void HeroSquadService::Initialize() {
    const std::shared_ptr<GameState> state = _gameStateStorage->Get();
    _squad = std::make_unique<HeroSquad>(std::shared_ptr<HeroSquadState>(state, &state->HeroesSquad),
                                         _characterSetFactory->Create({state, &state->CharacterSet}),
                                         _characterConfiguration, _persistentHealthConfiguration);
    Validate();
    _isInitialized = true;
}

void HeroSquadService::Validate() {
    auto members = [this] { return _squad->Members().Items(); };
    if (members().empty()) {
        if (const auto selected = _characterService->GetSelected()) _squad->AddMember(selected->Id());
        return;
    }
    // A saved squad may not include the played hero.
    if (FindSelected() == nullptr) _characterService->Select(members().front()->CharacterId());
    while (members().size() > 1 && static_cast<int>(members().size()) > _configuration->MembersAmountLimit()) {
        const auto all = members();
        const auto extra = std::find_if(all.begin(), all.end(), [](auto* member) { return !member->IsSelected(); });
        _squad->RemoveMember(CharacterId((*extra)->CharacterId()));
    }
}

HeroSquad& HeroSquadService::Squad() const {
    if (_squad == nullptr) throw InvalidOperationError("The hero squad is not initialised yet");
    return *_squad;
}
std::span<const std::string> HeroSquadService::AvailableToInterruptFamilies() const {
    return _configuration->AvailableToInterruptFamilies();
}
IReadOnlyReactiveCollection<IHeroSquadMember*>& HeroSquadService::Members() { return Squad().Members(); }

IHeroSquadMember* HeroSquadService::FindSelected() const {
    for (IHeroSquadMember* member : Squad().Members().Items()) {
        if (member->IsSelected()) return member;
    }
    return nullptr;
}
IHeroSquadMember* HeroSquadService::SelectedMember() const {
    IHeroSquadMember* selected = FindSelected();
    if (selected == nullptr) throw InvalidOperationError("Selected member in hero squad not exist!");
    return selected;
}

UpdateSquadResponse HeroSquadService::TryAddMember(const CharacterId& characterId) {
    if (Squad().FindMember(characterId) != nullptr) return UpdateSquadResponse::AlreadyAdded;
    if (!_characterService->CanSelect(characterId)) return UpdateSquadResponse::CharacterLocked;
    if (static_cast<int>(Squad().Members().Items().size()) >= _configuration->MembersAmountLimit()) {
        return UpdateSquadResponse::SquadFull;
    }
    Squad().AddMember(characterId);
    _gameStateStorage->Save();
    return UpdateSquadResponse::Success;
}

UpdateSquadResponse HeroSquadService::TryRemoveMember(const CharacterId& characterId) {
    const auto members = Squad().Members().Items();
    if (members.size() < 2) return UpdateSquadResponse::SquadCantBeEmpty;
    const CharacterId removed = characterId;  // a copy, as it may belong to the member
    const IHeroSquadMember* member = Squad().FindMember(removed);
    if (member != nullptr && member->IsSelected()) {
        // Another hero is played from now on: a living one, if possible.
        IHeroSquadMember* next = nullptr;
        for (IHeroSquadMember* other : members) {
            if (other == member) continue;
            if (next == nullptr || (next->HealthNormalized().Value() <= 0 && other->HealthNormalized().Value() > 0)) {
                next = other;
            }
        }
        Select(next->CharacterId());
    }
    Squad().RemoveMember(removed);
    _gameStateStorage->Save();
    return UpdateSquadResponse::Success;
}

void HeroSquadService::Select(CharacterId characterId) {
    _previousCharacterId = SelectedMember()->CharacterId();
    _characterService->Select(characterId);
    _characterSelected(characterId);
}

SelectSquadHeroResponse HeroSquadService::TrySelectMember(const CharacterId& characterId) {
    IHeroSquadMember* member = Squad().FindMember(characterId);
    if (member == nullptr) return SelectSquadHeroResponse::MemberNotExist;
    if (member->HealthNormalized().Value() <= 0) return SelectSquadHeroResponse::Dead;
    if (member->IsSelected()) return SelectSquadHeroResponse::AlreadySelected;
    Select(characterId);
    return SelectSquadHeroResponse::Success;
}

SelectSquadHeroResponse HeroSquadService::TrySelectFirstAliveMember() {
    for (IHeroSquadMember* member : Squad().Members().Items()) {
        if (member->HealthNormalized().Value() > 0) return TrySelectMember(member->CharacterId());
    }
    return SelectSquadHeroResponse::SquadDead;
}

void HeroSquadService::RestoreMemberHealth(const CharacterId& characterId) {
    IHeroSquadMember* member = Squad().FindMember(characterId);
    if (member == nullptr) return;
    member->HealthNormalized().SetValue(1);
    if (_persistentHealthConfiguration->Enabled()) _gameStateStorage->Save();
}

void HeroSquadService::RestoreSquadHealth() {
    for (IHeroSquadMember* member : Squad().Members().Items()) {
        member->HealthNormalized().SetValue(std::max(member->HealthNormalized().Value(), 1.0f));
    }
    if (IUnit* player = _playerProvider->Player()) PlayerHealthUtility::Restore(*player);
    _gameStateStorage->Save();
}

void HeroSquadService::SetSelectedMemberHealth(float amount) { SelectedMember()->HealthNormalized().SetValue(amount); }

}  // namespace game
