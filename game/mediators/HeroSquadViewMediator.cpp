#include <algorithm>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/input/IInputService.h"
#include "game/common/input/InputActionId.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/health/HealthBarConfiguration.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/screens/battle/HeroSquadViewModel.h"
#include "game/units/player/IHeroRules.h"

namespace game {
namespace {

/// The squad on the battle screen: a tap on a portrait switches hero, and one key picks the next one able to fight.
class HeroSquadViewMediator final : public Implements<INeedInitialize, ITickable> {
public:
    HeroSquadViewMediator(IWindowProvider* windowProvider, IHeroesSquadService* squadService,
                          ICharacterProvider* characterProvider, IAssetDatabase* assetDatabase,
                          IConfigProviderService* configProvider, IInputService* inputService, IHeroRules* heroRules)
        : _windowProvider(windowProvider),
          _squadService(squadService),
          _characterProvider(characterProvider),
          _assetDatabase(assetDatabase),
          _configProvider(configProvider),
          _inputService(inputService),
          _heroRules(heroRules) {}

    void Initialize() override {
        _squad = _windowProvider->GetScreen<BattleScreenViewModel>()->Squad;
        _health = _windowProvider->GetPopup<HealthBarSetPopupViewModel>(true)->PlayerHealthBarViewModel;
        _inputService->GetState(InputActionId::NextHero)->OnPress().Add({this, &HeroSquadViewMediator::SelectNext});
    }

    void Tick() override {
        if (!_squadService->IsInitialized()) return;
        const auto members = _squadService->Members().Items();
        if (!IsShown(members)) ShowMembers(members);
        const bool canChange = members.size() > 1 && _heroRules->May(HeroAct::ChangeHero);
        const bool isLookDue = Clock::RealTime() >= _nextLookTime;
        if (isLookDue) _nextLookTime = Clock::RealTime() + LookDelay;
        for (const Card& card : _cards) {
            card.Model->IsVisible.SetValue(canChange);
            if (canChange) RefreshState(card);
            if (isLookDue) RefreshLook(card);
        }
    }

private:
    static constexpr float LookDelay = 0.5f;  // s between checks for new clothes and moves

    struct Card {
        IHeroSquadMember* Member;
        std::shared_ptr<HeroSquadMemberViewModel> Model;
    };

    bool IsShown(std::span<IHeroSquadMember* const> members) const {
        return std::equal(members.begin(), members.end(), _cards.begin(), _cards.end(),
                          [](const IHeroSquadMember* member, const Card& card) { return member == card.Member; });
    }
    void ShowMembers(std::span<IHeroSquadMember* const> members) {
        for (const Card& card : _cards) _squad->Members.Remove(card.Model);
        _cards.clear();
        for (IHeroSquadMember* member : members) {
            auto model = MakeShared<HeroSquadMemberViewModel>();
            model->HealthBarConfiguration.SetValue(&_configProvider->Get<HealthBarSettings>()->squad);
            model->Name.SetValue("Characters/" + std::string(member->CharacterId().Text()) + "/Name");
            model->Health.SetValue(member->HealthNormalized().Value());
            model->TrySelect.AddListener({this, [this, member](HeroSquadMemberViewModel*) { Select(*member); }});
            _cards.push_back({member, model});
            _squad->Members.Add(model);
        }
        _nextLookTime = 0;
    }
    void RefreshState(const Card& card) {
        const float health = card.Member->HealthNormalized().Value();
        card.Model->Health.SetValue(health);
        card.Model->State.SetValue(card.Member->IsSelected() ? HeroSquadMemberLook::Selected
                                   : health <= 0             ? HeroSquadMemberLook::Dead
                                                             : HeroSquadMemberLook::Active);
    }
    void RefreshLook(const Card& card) {
        Sprite icon;
        const auto skin = _characterProvider->Get(card.Member->CharacterId())->CurrentSkin();
        if (skin != nullptr) _assetDatabase->TryGetSprite(skin->HeroSquadIconId(), icon);
        card.Model->Icon.SetValue(icon);
        if (card.Member->IsSelected()) _health->Portrait.SetValue(icon);
        card.Model->AttackPower.SetValue(1);
        card.Model->Ultimate.SetValue(card.Member->HasUltimate() ? HeroSquadMemberUltimate::ReadyToUse
                                                                 : HeroSquadMemberUltimate::NotObtained);
    }

    void Select(const IHeroSquadMember& member) {
        if (_heroRules->May(HeroAct::ChangeHero)) _squadService->TrySelectMember(member.CharacterId());
    }
    void SelectNext() {
        if (!_squadService->IsInitialized() || !_heroRules->May(HeroAct::ChangeHero)) return;
        const auto members = _squadService->Members().Items();
        const auto selected = std::find_if(members.begin(), members.end(), [](auto* one) { return one->IsSelected(); });
        const std::size_t from = selected - members.begin();
        for (std::size_t step = 1; step < members.size(); ++step) {
            const CharacterId& next = members[(from + step) % members.size()]->CharacterId();
            if (_squadService->TrySelectMember(next) != SelectSquadHeroResponse::Success) continue;
            GlobalAudioPlayer::PlaySFX("SwitchOn");  // a tap on a portrait makes its own sound
            return;
        }
    }

    IWindowProvider* _windowProvider;
    IHeroesSquadService* _squadService;
    ICharacterProvider* _characterProvider;
    IAssetDatabase* _assetDatabase;
    IConfigProviderService* _configProvider;
    IInputService* _inputService;
    IHeroRules* _heroRules;
    std::shared_ptr<HeroSquadViewModel> _squad;
    std::shared_ptr<PlayerHealthBarViewModel> _health;
    std::vector<Card> _cards;
    float _nextLookTime = 0;  // s of real time
};

}  // namespace

BINDING(HeroSquadViewMediator) { builder.BindInterfacesTo<HeroSquadViewMediator>(); }

}  // namespace game
