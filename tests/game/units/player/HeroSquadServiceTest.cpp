#include "game/units/player/HeroSquadService.h"

#include "engine/loop/FrameLoop.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/heroes/ICharacterService.h"
#include "game/metagame/heroes/ICharacterSetFactory.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroSquadConfiguration.h"
#include "game/metagame/heroes/IPersistentHealthConfiguration.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/player/HeroSquadMediator.h"
#include "tests/game/metagame/MetagameTest.h"
#include "tests/game/units/OnePlayer.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

const CharacterId Ann("ann"), Bob("bob"), Cat("cat"), Dan("dan");

struct SquadOfTwo final : IHeroSquadConfiguration, IPersistentHealthConfiguration {
    int MembersAmountLimit() const override { return 2; }
    float AttackPowerScale() const override { return 1; }
    const std::string& ChangeEffect() const override { return _effect; }
    const std::vector<std::string>& AvailableToInterruptFamilies() const override { return _families; }
    bool Enabled() const override { return true; }
    int HealthRestorePercent() const override { return 100; }

private:
    std::string _effect;
    std::vector<std::string> _families;
};
struct UnitEvents final : Lifetime, IUnitFactory, ISignalObservable {
    Event<IUnit*>& OnSpawnUnit() override { return Other; }
    Event<IUnit*>& OnReturnUnit() override { return Returned; }
    Event<IUnit*>& OnSpawnPlayer() override { return Spawned; }
    IUnit* Player() const override { return nullptr; }
    Task<> PrewarmNpcAsync(int) override { co_return; }
    Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*>) override { co_return; }
    IUnit* SpawnPlayer(const UnitPreset&, Vector3, Quaternion, float) override { return nullptr; }
    IUnit* SpawnNpc(INpcBlueprint&) override { return nullptr; }
    void Equip(IUnit&, const INpcBlueprint&) override {}
    void Return(IUnit*) override {}
    void SubscribeTo(ServiceKey, AnySignalHandler) override {}
    void UnsubscribeFrom(ServiceKey, const AnySignalHandler&) override {}
    Subscription ListenTo(ServiceKey, AnySignalHandler) override { return {}; }
    Event<IUnit*> Spawned, Returned, Other;
};

struct HeroSquadServiceTest : MetagameTest {
    HeroSquadServiceTest()
        : MetagameTest(R"({"CharacterSet": [
            {"Id": "ann", "DefaultSkin": "ann", "Levels": [{"Level": 0}]}, {"Id": "bob", "DefaultSkin": "bob", "Levels": [{"Level": 0}]},
            {"Id": "cat", "DefaultSkin": "cat", "Levels": [{"Level": 0}]}, {"Id": "dan", "DefaultSkin": "dan", "Levels": [{"Level": 0}]}],
            "CharacterSkinSet": [{"Id": "ann"}, {"Id": "bob"}, {"Id": "cat"}, {"Id": "dan"}], "CharacterSkillSet": [], "GadgetSkillSet": []})") {
        CharacterSet heroes = Get<ICharacterSetFactory>().Create({Storage.Get(), &Storage.Get()->CharacterSet});
        for (const CharacterId& id : {Ann, Bob, Cat}) heroes.AddCharacter(id, 1);
        heroes.SelectCharacter(Ann);
    }
    ~HeroSquadServiceTest() override {
        Squad.reset();
        FrameLoop::Reset();
    }
    HeroSquadService& Begin(std::vector<CharacterId> saved) {
        for (const CharacterId& id : saved) {
            Saved().HeroesSquad.Members.push_back(std::make_shared<HeroSquadMemberState>());
            Saved().HeroesSquad.Members.back()->CharacterId = id;
        }
        Squad = MakeOwned<HeroSquadService>(&Storage, &Two, &Get<ICharacterService>(), &Get<ICharacterSetFactory>(),
                                            &Get<ICharacterConfiguration>(), &Two, &Player);
        Squad->Initialize();
        return *Squad;
    }
    std::string Members() {
        std::string text;
        for (IHeroSquadMember* member : Squad->Members().Items()) {
            text += std::string(*member->CharacterId().Value()) + (member->IsSelected() ? "* " : " ");
        }
        return text;
    }

    SquadOfTwo Two;
    OnePlayer Player;
    Owned<HeroSquadService> Squad;
};

TEST_F(HeroSquadServiceTest, ThereIsAlwaysAHeroToPlay) {
    HeroSquadService& squad = Begin({});
    EXPECT_EQ(Members(), "ann* ");
    EXPECT_EQ(squad.TryRemoveMember(Ann), UpdateSquadResponse::SquadCantBeEmpty);
    EXPECT_EQ(squad.TryAddMember(Dan), UpdateSquadResponse::CharacterLocked);
    EXPECT_EQ(squad.TryAddMember(Bob), UpdateSquadResponse::Success);
    EXPECT_EQ(squad.TryAddMember(Cat), UpdateSquadResponse::SquadFull);
    EXPECT_EQ(squad.TryAddMember(Bob), UpdateSquadResponse::AlreadyAdded);
    EXPECT_EQ(squad.TryRemoveMember(Ann), UpdateSquadResponse::Success);
    EXPECT_EQ(Members(), "bob* ");
    EXPECT_EQ(squad.PreviousCharacterId(), Ann);
}

TEST_F(HeroSquadServiceTest, ASavedSquadIsReducedToItsSize) {
    Get<ICharacterService>().Select(Cat);
    Begin({Ann, Bob, Cat});
    EXPECT_EQ(Members(), "bob cat* ");
}
TEST_F(HeroSquadServiceTest, ASavedSquadWithoutTheSelectedHeroHasAnother) {
    Get<ICharacterService>().Select(Cat);
    Begin({Ann, Bob});
    EXPECT_EQ(Members(), "ann* bob ");
}

TEST_F(HeroSquadServiceTest, TheFallenStayBehind) {
    HeroSquadService& squad = Begin({Ann, Bob});
    squad.SetSelectedMemberHealth(0);
    EXPECT_EQ(squad.TrySelectMember(Ann), SelectSquadHeroResponse::Dead);
    EXPECT_EQ(squad.TrySelectMember(Cat), SelectSquadHeroResponse::MemberNotExist);
    EXPECT_EQ(squad.TrySelectFirstAliveMember(), SelectSquadHeroResponse::Success);
    EXPECT_EQ(squad.TrySelectMember(Bob), SelectSquadHeroResponse::AlreadySelected);
    squad.SetSelectedMemberHealth(0);
    EXPECT_EQ(squad.TrySelectFirstAliveMember(), SelectSquadHeroResponse::SquadDead);
    Player.Unit = MakeTestUnit(true);
    Player.Unit->State()->InitHealthLimit(100);
    Player.Unit->State()->SetHealth(30);
    squad.RestoreSquadHealth();
    EXPECT_EQ(squad.TrySelectMember(Ann), SelectSquadHeroResponse::Success);
    EXPECT_EQ(Player.Unit->State()->Health().Value(), 100);
}

// ann is hurt > returned to the pool > healed there, while bob is played
TEST_F(HeroSquadServiceTest, APooledHeroNoLongerAffectsTheSquad) {
    HeroSquadService& squad = Begin({Ann, Bob});
    UnitEvents units;
    auto mediator = MakeOwned<HeroSquadMediator>(&squad, &units, &units);
    mediator->Initialize();
    IUnit* unit = MakeTestUnit(true);
    unit->State()->InitHealthLimit(100);
    units.Spawned(unit);
    unit->State()->SetHealth(40);
    EXPECT_FLOAT_EQ(squad.SelectedMember()->HealthNormalized().Value(), 0.4f);
    squad.TrySelectMember(Bob);
    squad.SetSelectedMemberHealth(0.7f);
    units.Returned(unit);
    unit->State()->SetHealth(100);
    EXPECT_FLOAT_EQ(squad.SelectedMember()->HealthNormalized().Value(), 0.7f);
    mediator->Dispose();
    units.EndLife();
}

}  // namespace
}  // namespace game
