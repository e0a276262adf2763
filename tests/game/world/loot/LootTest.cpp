/*
 * Tests the way of loot from its place to the hero: spawning through pools, pickup by touch, paid
 * offers, respawning by playtime and the drops of dead units. One City object plays the
 * surrounding services and records what was granted and tracked, so the tests read its counters
 * instead of a real purse. Frames moves the simulation on, which touches and flights need before a
 * result can be read. The last test stands apart: it checks the authored loot places against the
 * city's navigation data.
 */
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Assets.h"
#include "engine/storage/Content.h"
#include "game/activities/repositioning/PlayerRepositioningConfig.h"
#include "game/common/NavMeshUtility.h"
#include "game/common/SignalBus.h"
#include "game/common/effects/EffectsDictionaryStorage.h"
#include "game/common/pools/PooledElementDictionaryStorage.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/CashViewDecorator.h"
#include "game/metagame/money/ICashViewService.h"
#include "game/metagame/shop/IContentService.h"
#include "game/metagame/storage/GameSignalBus.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/conditions/IConditionConfig.h"
#include "game/units/loot/CollectablesCollector.h"
#include "game/world/loot/CollectableStaticManager.h"
#include "game/world/loot/PersistentWorldLootSpawnService.h"
#include "game/world/loot/SpawnLootManager.h"
#include "game/world/loot/StaticCollectables.h"
#include "game/world/loot/UnitDropConfig.h"
#include "game/world/loot/UnitDropService.h"
#include "game/world/loot/WorldLootSpawnConfiguration.h"
#include "game/world/offers/InteractableOfferStorage.h"
#include "tests/game/common/PoolTest.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"
#include "tests/game/units/TestUnit.h"

namespace loot_test {

using namespace game;

/// Minimal versions of everything the pickups need.
struct City final
    : Implements<IContentService, ICashViewService, IGameEventTrackSystem, ITimeService, IConditionFactory> {
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>&, const ResourceTransactionData&) override {}
    // Counts instead of granting, so a second grant for the same pickup can be seen.
    void ApplyContent(Game&, const std::shared_ptr<IContent>&, const ResourceTransactionData&) override { ++Grants; }
    IReadOnlyReactiveProperty<int>& Cash() override { return RealCash; }
    IReadOnlyReactiveProperty<int>& SafeCash() override { return RealSafeCash; }
    // Changes nothing, so RealCash stays at 50 and a different amount in Shown comes from the
    // decorator itself.
    void AddCash(int) override {}
    void AddSafeCash(int) override {}
    void SubtractCash(int) override {}
    void SubtractSafeCash(int) override {}
    void PlayerAttacked(const std::string&) override {}
    void TargetImpacted(const std::string&, const std::string&, float) override {}
    void CrimeCommited(CrimeType, float, Vector3) override {}
    // Name, amount and a blank: 20 cash adds "Cash20 ".
    void ItemCollected(const std::string& item, int amount) override { Items += item + std::to_string(amount) + " "; }
    void ShootButtonPressed(float, const std::string&) override {}
    void CityCashFlow(const std::string&, int, const std::string&) override {}
    double GlobalPlaytime() const override { return Playtime; }
    int UnscaledSessionPlaytime() const override { return 0; }
    std::shared_ptr<ICondition> Create(const IConditionConfig&) override { return nullptr; }

    int Grants = 0;
    std::string Items;
    // Set by the tests; the spawn times of loot are counted from it.
    double Playtime = 1000;
    ReactiveProperty<int> RealCash{50}, RealSafeCash;
};

// The members stand in the order of their dependencies: the pools need the effects, the loot
// manager the pools, the signal bus its message types, and the game's bus that signal bus. In
// another order a constructor could be given a member that is not made yet.
struct LootTest : PoolTest {
    static std::shared_ptr<IWorldLootContent> CashOf(int amount) {
        return std::make_shared<ResourceContent>(std::make_shared<Cash>(amount));
    }
    SceneObject* Place(Vector3 position) {
        SceneObject* place = SceneObject::Create("Place");
        place->GetTransform().SetPosition(position);
        return place;
    }
    // A hero reduced to a trigger and a collector. He stays inactive until Construct has given the
    // collector its services, so that no touch comes before them.
    CollectablesCollector& Hero(Vector3 position) {
        SceneObject* hero = SceneObject::Create("Hero", nullptr, false);
        hero->GetTransform().SetPosition(position);
        hero->Add<SphereCollider>()->SetTrigger(true);
        auto* collector = hero->Add<CollectablesCollector>();
        // The city is passed twice, for two of the interfaces it implements.
        collector->Construct(&Saved, &TheCity, &Shown, &TheCity, &Offers, &Signals);
        hero->SetActive(true);
        return *collector;
    }

    EffectsDictionaryStorage Effects;
    PoolsStorage Pools{&Effects, Assets::Load<PooledElementDictionaryStorage>("PooledElementDictionaryStorage"),
                       &Detail, &Factory};
    SpawnLootManager Loot{&Pools};
    City TheCity;
    MemoryGameStateStorage Saved;
    CashViewDecorator Shown{&TheCity};
    InteractableOfferStorage Offers;
    MessageInfo<LootCollectedSignal> Collected;
    MessageInfo<SceneLoadedSignal> Loaded;
    MessageInfo<UnitDeathSignal> Died;
    SignalBus Signals{{&Collected, &Loaded, &Died}, nullptr};
    GameSignalBus GameSignals{&Signals};
};

TEST_F(LootTest, TheHeroPicksUpWhatHeTouchesOnce) {
    Shown.Initialize();
    CollectablesCollector& hero = Hero({5, 0, 0});
    // The result is cast to the resource pickup, as the test needs its event and its object.
    auto* loot = dynamic_cast<CollectableStaticResource*>(
        StaticCollectables::Spawn(Loot, CashOf(20).get(), &Place({0, 0, 0})->GetTransform(), true));
    int told = 0;
    loot->OnCollected().Add({&hero, [&](ICollectableStatic*) { ++told; }});
    // 0.6 s with the hero 5 away: loot that just lies there grants nothing.
    Frames(30, 0.02f);
    EXPECT_EQ(TheCity.Grants, 0);
    // Onto the loot, off it and onto it again. The frames at each stop let the move be noticed,
    // and the second visit must not grant again.
    for (float x : {0.0f, 5.0f, 0.0f}) {
        hero.GetTransform().SetPosition({x, 0, 0});
        Frames(2, 0.02f);
    }
    EXPECT_EQ(TheCity.Grants, 1);
    EXPECT_EQ(TheCity.Items, "Cash20 ");
    // 50 + 20: the new cash is shown although the real amount is still 50.
    EXPECT_EQ(Shown.Cash().Value(), 70);
    // By the end of another 0.6 s the pickup has told its subscriber, once, and its object is
    // switched off.
    Frames(30, 0.02f);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(loot->Object().IsActive());
}

TEST_F(LootTest, PaidLootIsOfferedWhileTheHeroIsThere) {
    // Loot and offer in one component, so that the collector meets loot that has to be paid for.
    // Nothing here may ask for the price: the throw would make the test fail.
    struct Crate : CollectableLoot, IInteractableOffer {
        std::shared_ptr<const IPrice> Price() const override { throw 0; }
        std::shared_ptr<IContent> Content() const override { return Reward(); }
        void Claim(Transform*, IGameEventTrackSystem*, SignalBus&) override {}
    };
    SceneObject* object = SceneObject::Create("Crate");
    object->Add<SphereCollider>()->SetTrigger(true);
    auto* crate = object->Add<Crate>();
    crate->Setup(CashOf(5), false);
    CollectablesCollector& hero = Hero({5, 0, 0});
    Frames(2, 0.02f);
    hero.GetTransform().SetPosition({0, 0, 0});
    Frames(2, 0.02f);
    // The offer is there while he touches the crate and gone once he has left. Touching claims
    // nothing, hence no grants at the end.
    EXPECT_EQ(Offers.FirstAvailableInteractable().Value(), crate);
    hero.GetTransform().SetPosition({5, 0, 0});
    Frames(2, 0.02f);
    EXPECT_EQ(Offers.FirstAvailableInteractable().Value(), nullptr);
    EXPECT_EQ(TheCity.Grants, 0);
}

TEST_F(LootTest, APlaceRespawnsLootAndRemembersWhen) {
    WorldLootSpawnConfigs places;
    places.Points.Points = {{false, "Quay", {3, 0, 0}, {}}, {false, "Park", {9, 0, 0}, {}}};
    // Place and config are joined by the id. The 60 is the refresh time, which moves a spawn time
    // from 1000 to 1060 after a pickup.
    for (const char* name : {"Quay", "Park"}) {
        places.SpawnConfigs.push_back({MissionPointId(name), {}, 60, {{CashOf(20), true}}});
    }
    WorldLootSpawnConfigsSet set{{&places}};
    WorldLootSpawnConfiguration configuration(&set);
    // The spawn times as text, in the order of the states and cut to whole numbers.
    const auto times = [&](PersistentWorldLootSpawnService& service) {
        std::string text;
        for (const auto& state : service.WorldLootSpawnStates()) {
            text += std::to_string(static_cast<int>(state->GlobalSpawnTime)) + " ";
        }
        return text;
    };
    PersistentWorldLootSpawnService service(&Saved, &configuration, &TheCity);
    CollectableStaticManager manager(&configuration, &GameSignals, &Loot, &TheCity, &service, &TheCity);
    manager.Initialize();
    Signals.Fire(SceneLoadedSignal{"City"});
    // Loaded a second time: there must still be two pickups lying there, not four.
    Signals.Fire(SceneLoadedSignal{"City"});
    const auto lying = [&] {
        return Pools.GetActiveElements<CollectableStaticResource>("CollectableStaticResource").size();
    };
    Frames(2);
    EXPECT_EQ(lying(), 2u);
    EXPECT_EQ(times(service), "1000 1000 ");

    // He appears on the quay itself, so its loot goes to him and is due again at 1000 + 60. The
    // park keeps its 1000.
    Hero({3, 0, 0});
    Frames(8);
    EXPECT_EQ(lying(), 1u);
    EXPECT_EQ(times(service), "1060 1000 ");
    Hero({9, 0, 0});
    Frames(2, 0.02f);
    // Another load at this moment must not undo the time that the pickup has set.
    Signals.Fire(SceneLoadedSignal{"City"});  // while it is still flying to him
    EXPECT_EQ(times(service), "1060 1060 ");
    Saved.Restart();
    places.SpawnConfigs[1].RefreshTime = 30;  // changed: restarts
    TheCity.Playtime = 1010;
    // It reads the storage that the first service wrote to. The quay keeps its 1060, while the
    // park, whose refresh time is different now, drops its 1060 and starts from the present 1010.
    PersistentWorldLootSpawnService nextRun(&Saved, &configuration, &TheCity);
    EXPECT_EQ(times(nextRun), "1060 1010 ");
}

TEST_F(LootTest, TheDeadDropAllowedItems) {
    UnitDropConfig drops;
    drops.maxDropItemsAmount = 3;  // all of them
    const auto* authored = Assets::Load<UnitDropConfig>("UnitDropConfig");
    drops.baseDrop = authored->baseDrop;
    // Units with this attribute are to leave nothing; the thug gets it and loses it again below.
    drops.ignoreDropAttributeSet = {UnitAttributesUtility::Challenge};
    UnitDropService service(&GameSignals, &Loot, &drops);
    service.Initialize();
    // Cash and healing come from two pools, and the test needs their sum.
    const auto lying = [&] {
        return Pools.GetActiveElements<CollectableLoot>("CollectableCash").size() +
               Pools.GetActiveElements<CollectableHeal>("CollectableHeal").size();
    };
    // The deaths without a drop come first: pickups stay lying, so after a successful drop the
    // count could not be 0.
    Unit* hero = MakeTestUnit(true, &Signals);
    Signals.Fire(UnitDeathSignal{hero});
    EXPECT_EQ(lying(), 0u);
    Unit* thug = MakeTestUnit(false, &Signals);
    thug->Object().SetActive(true);
    thug->State()->Attributes()->TryApply(UnitAttributesUtility::Challenge);
    Signals.Fire(UnitDeathSignal{thug});
    EXPECT_EQ(lying(), 0u);
    thug->State()->Attributes()->TryRemove(UnitAttributesUtility::Challenge);
    // The same unit dies again without the attribute, so nothing but the attribute made the
    // difference.
    Signals.Fire(UnitDeathSignal{thug});
    EXPECT_EQ(lying(), 2u);
}

TEST(CityLootTest, EveryPlaceCanBeWalkedTo) {
    const std::string ground = Content::Read("navigation/City.nav");
    // The file is read into a string and passed on as a view of its bytes.
    Navigation::Load(std::as_bytes(std::span(ground)));
    const NavigationFilter walkers = NavMeshUtility::WalkableQueryFilter();
    const auto* start = Assets::Load<PlayerRepositioningConfig>("PlayerRepositioningConfig");
    const Vector3 from = start->Points.Find(MissionPointId("CityStart"))->position;
    WorldLootSpawnConfiguration configuration(Assets::Load<WorldLootSpawnConfigsSet>("WorldLootSpawnConfigsSet"));
    // With no configs the loop below would check nothing and pass.
    EXPECT_FALSE(configuration.SpawnConfigs().empty());
    constexpr float HighestRoof = 30;  // m; anything higher is in the rooms of challenges
    for (const WorldLootSpawnConfig* config : configuration.SpawnConfigs()) {
        const MissionPointConfig* point = configuration.FindPosition(config->SpawnPointId);
        // Ends the test when a config names an unknown place, as the point is read right after.
        ASSERT_NE(point, nullptr) << config->SpawnPointId.Text();
        if (point->position.y > HighestRoof) continue;
        Vector3 place{0};
        std::vector<Vector3> way;
        EXPECT_TRUE(Navigation::Nearest(point->position, 2, walkers, place)) << point->id;
        // Finding some ground nearby is not enough: beyond 0.5 the path would end beside the loot
        // and not at it.
        EXPECT_LT(Distance(place, point->position), 0.5f) << point->id;
        // A path that leads just part of the way has another state and fails.
        EXPECT_EQ(Navigation::FindPath(from, place, walkers, way), PathState::Complete) << point->id;
    }
    // The navigation data is reached through static calls, so a later test in this process would
    // still find the city loaded.
    Navigation::Clear();
}

}  // namespace loot_test
