#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/render/Renderer.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitMeshService.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/IUnitSkinPool.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"

namespace game {
namespace {

/// Switches the drawing of people on and off; the player is always drawn.
class UnitMeshService final : public Implements<IUnitMeshService, INeedInitialize> {
public:
    UnitMeshService(IGameFeaturesConfiguration* gameFeaturesConfiguration, IUnitFactory* unitFactory,
                    INpcProvider* npcProvider, IUnitSkinPool* unitSkinPool)
        : _gameFeaturesConfiguration(gameFeaturesConfiguration),
          _unitFactory(unitFactory),
          _npcProvider(npcProvider),
          _unitSkinPool(unitSkinPool) {}

    void Initialize() override {
        SetIsActive(!_gameFeaturesConfiguration->IsUnitsMeshDisabled());
        _spawns = _unitFactory->OnSpawnUnit().Subscribe({this, &UnitMeshService::OnSpawnUnit});
    }

    bool IsActive() const override { return _unitsRendering; }
    void SetIsActive(bool isActive) override {
        _unitsRendering = isActive;
        for (const NpcController* npc : _npcProvider->ActiveNPC().Items()) SetActiveMesh(npc->Unit(), isActive);
        for (const IUnitAnimator* skin : _unitSkinPool->Skins()) SetActiveMesh(*skin, isActive);
    }

private:
    static void SetActiveMesh(const IUnit* unit, bool isActive) {
        if (unit != nullptr && unit->HasAnimator()) SetActiveMesh(*unit->Animator(), isActive);
    }
    static void SetActiveMesh(const IUnitAnimator& animator, bool isActive) {
        for (Renderer* renderer : animator.AllRenderers()) {
            if (renderer != nullptr) renderer->SetForcedOff(!isActive);
        }
    }
    void OnSpawnUnit(IUnit* unit) {
        if (unit->IsPlayer()) {
            SetActiveMesh(unit, true);
        } else if (!_unitsRendering) {
            SetActiveMesh(unit, false);
        }
    }

    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IUnitFactory* _unitFactory;
    INpcProvider* _npcProvider;
    IUnitSkinPool* _unitSkinPool;
    bool _unitsRendering = true;
    Subscription _spawns;
};

}  // namespace

BINDING(UnitMeshService) { builder.BindInterfacesTo<UnitMeshService>(); }

}  // namespace game
