#include "game/units/player/PlayerFactory.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "game/camera/ICameraManager.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroSquadConfiguration.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/inventory/IUnitInventoryService.h"
#include "game/units/npc/INpcProvider.h"
#include "tests/game/units/OnePlayer.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

/// Stands in for everything the factory works with; the log lists its calls.
struct Town final : Lifetime,
                    IUnitFactory,
                    IUnitsDatabase,
                    IHeroSquadConfiguration,
                    INpcTargetsStorage,
                    IUnitInventoryService,
                    ICameraManager,
                    IHeroSquadMember {
    IUnit* SpawnPlayer(const UnitPreset&, Vector3 position, Quaternion rotation, float health) override {
        Log += "spawn ";
        SpawnHealth = health;
        Provider.Unit = MakeTestUnit(true);
        Provider.Unit->Body()->Transform()->SetPose(position, rotation);
        return Provider.Unit;
    }
    void Return(IUnit*) override {
        Log += "return ";
        Provider.Unit = nullptr;
    }
    Event<IUnit*>& OnSpawnUnit() override { return _never; }
    Event<IUnit*>& OnReturnUnit() override { return _never; }
    Event<IUnit*>& OnSpawnPlayer() override { return _never; }
    IUnit* Player() const override { return Provider.Unit; }
    Task<> PrewarmNpcAsync(int) override { co_return; }
    Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*>) override { co_return; }
    IUnit* SpawnNpc(INpcBlueprint&) override { return nullptr; }
    void Equip(IUnit&, const INpcBlueprint&) override {}

    std::vector<UnitId> UnitSet() const override { return {}; }
    const UnitPreset* Get(const UnitId&) const override { return Assets::Load<UnitPreset>("Player"); }
    int MembersAmountLimit() const override { return 1; }
    float AttackPowerScale() const override { return 1; }
    const std::string& ChangeEffect() const override { return _text; }
    const std::vector<std::string>& AvailableToInterruptFamilies() const override { return _texts; }

    std::span<IUnit* const> Targets() const override { return {}; }
    Event<IUnit*>& OnTargetRemove() override { return _never; }
    Event<IUnit*>& OnTargetAdd() override { return _never; }
    void Add(IUnit*) override { Log += "target "; }
    void Remove(IUnit*) override { Log += "no target "; }
    void Spare(IUnit*) override {}
    bool IsSpared(const IUnit*, const IUnit&) override { return false; }
    void Clear() override {}
    void EquipInventory(IUnitInventory&) override {}
    void SelectItem(IUnitInventory&, const CustomizationItemId&) override {}
    void EquipItem(IUnitInventory&, const CustomizationItemId&) override {}
    void UnEquipItem(IUnitInventory&, CustomizationItemType) override {}

    Event<RigCamera*, RigCamera*>& OnCameraActivate() override { return _neither; }
    bool IsRenderingActive() const override { return true; }
    void SetIsRenderingActive(bool) override {}
    IThirdPersonCamera* PlayerCamera() const override { return nullptr; }
    void SetCamera(CameraType type) override { Log += type == CameraType::Static ? "static " : "other "; }
    IThirdPersonCamera* GetCamera(CameraType) const override { return nullptr; }
    void SetTarget(Transform*) override {}
    void ResetCameraPosition(IThirdPersonCamera*) override {}
    void SetCameraDamping(CameraType, Vector3, bool) override {}
    void CompleteCurrentBlend() override { Log += "cut "; }
    void SetCurrentFOV(float) override {}

    bool IsSelected() const override { return true; }
    bool HasUltimate() const override { return false; }
    const game::CharacterId& CharacterId() const override { return _id; }
    ReactiveProperty<float>& HealthNormalized() override { return _health; }

    std::string Take() { return std::exchange(Log, ""); }
    std::string Log;
    OnePlayer Provider;
    float SpawnHealth = 0;

private:
    Event<IUnit*> _never;
    Event<RigCamera*, RigCamera*> _neither;
    std::string _text;
    std::vector<std::string> _texts;
    game::CharacterId _id{"Player"};
    ReactiveProperty<float> _health{0.4f};
};

struct PlayerFactoryTest : testing::Test {
    ~PlayerFactoryTest() override { FrameLoop::Reset(); }
    IUnitBody& Body() { return *Others.Player()->Body(); }
    Town Others;
    PlayerFactory Factory{&Others, &Others.Provider, &Others, &Others, &Others, &Others, &Others};
};

TEST_F(PlayerFactoryTest, ThereIsOnePlayer) {
    Factory.SpawnPlayer(&Others);
    EXPECT_EQ(Others.Take(), "spawn target ");
    EXPECT_FLOAT_EQ(Others.SpawnHealth, 0.4f);
    EXPECT_TRUE(Others.Player()->State()->IsInitializing());
    Body().Transform()->SetPosition({7, 0, 0});
    Factory.SpawnPlayer(&Others);
    EXPECT_EQ(Others.Take(), "static cut no target return spawn target ");
    EXPECT_EQ(Body().Position().x, 7);
    Factory.DestroyPlayer(false);
    Factory.DestroyPlayer(false);
    EXPECT_EQ(Others.Take(), "no target return ");
}

//   \o   falls over while switching   ->   o   the next one is upright, faces the same way and flies on
TEST_F(PlayerFactoryTest, TheNextHeroContinuesWhereTheLastOneWas) {
    Factory.SpawnPlayer(&Others);
    Others.Take();
    Body().Transform()->SetRotation(FromEuler({40, 90, 0}));
    Body().SetVelocity({3, 2, 1});
    Factory.RegeneratePlayer(&Others, {5, 1, 5}, {1, 0, 0, 0});
    EXPECT_EQ(Others.Take(), "no target return spawn target ") << "the camera stays";
    EXPECT_LT(Distance(Body().Up(), Vector3{0, 1, 0}), 0.01f);
    EXPECT_LT(Distance(Body().Forward(), Vector3{1, 0, 0}), 0.01f);
    EXPECT_EQ(Body().Velocity(), (Vector3{3, 2, 1}));
}

}  // namespace
}  // namespace game
