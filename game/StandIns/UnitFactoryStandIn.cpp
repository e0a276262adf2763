#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/IUnitPoolConfigurations.h"
#include "game/Units/Factory/IUnitSkinPool.h"

namespace game {
namespace {

class NoUnits final : public Implements<IUnitFactory> {
public:
    Event<IUnit*>& OnSpawnUnit() override { return _never; }
    Event<IUnit*>& OnReturnUnit() override { return _never; }
    Event<IUnit*>& OnSpawnPlayer() override { return _never; }
    IUnit* Player() const override { return nullptr; }
    Task<> PrewarmNpcAsync(int) override { co_return; }
    Task<> PrewarmAgentsAsync(std::vector<const UnitAgentConfig*>) override { co_return; }
    IUnit* SpawnPlayer(const UnitPreset&, Vector3, Quaternion, float) override { return nullptr; }
    IUnit* SpawnNpc(INpcBlueprint&) override { return nullptr; }
    void Return(IUnit*) override {}

private:
    Event<IUnit*> _never;
};
class NoSkins final : public Implements<IUnitSkinPool> {
public:
    std::vector<IUnitAnimator*> Skins() const override { return {}; }
    Task<> PrewarmAsync(std::vector<const Skin*>) override { co_return; }
    IUnitAnimator* Retrieve(const SkinId&, Transform*) override { return nullptr; }
    void Return(IUnitAnimator*) override {}
};
class NoUnitsBeforehand final : public Implements<IUnitPoolConfigurations> {
public:
    std::vector<const Skin*> SkinsToPreCreate() const override { return {}; }
    int UnitsToPreCreateAmount() const override { return 0; }
    std::vector<const UnitAgentConfig*> AgentsToPreCreate() const override { return {}; }
};

}  // namespace

STAND_IN(UnitsPoolConfigurations) { builder.BindInterfacesTo<NoUnitsBeforehand>(); }
STAND_IN(UnitSkinPool) { builder.BindInterfacesTo<NoSkins>(); }
STAND_IN(UnitFactory) { builder.BindInterfacesTo<NoUnits>(); }

}  // namespace game
