/*
 * Puts NPCs in front of the player on request and keeps a list of those it made. A spawned NPC
 * leaves through RemoveNpc, whether its death has finished, Clear is called or a mission restarts,
 * so it is unsubscribed, forgotten and returned to the factory in one place. SetAllBehaviours is
 * wider and reaches every active NPC, not just these.
 */
#include <algorithm>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitializeManager.h"
#include "game/common/SignalBus.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/common/signals/Signals.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/minds/AgentFactory.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

constexpr float Ahead = 8;  // m

/// Places people in front of the player, facing him.
class NpcCheatService final : public Implements<INpcCheatService, INeedInitialize> {
public:
    NpcCheatService(IUnitFactory* unitFactory, IPlayerProvider* playerProvider, INpcProvider* npcProvider,
                    AgentFactory* agentFactory, IAgentAiDatabase* aiDatabase, SignalBus* signalBus)
        : _unitFactory(unitFactory),
          _playerProvider(playerProvider),
          _npcProvider(npcProvider),
          _agentFactory(agentFactory),
          _aiDatabase(aiDatabase),
          _signalBus(signalBus) {}

    void Initialize() override {
        _restarts = _signalBus->Listen<MissionRestartSignal>({this, &NpcCheatService::OnRestart});
    }

    void Spawn(INpcBlueprint& blueprint) override {
        // A player must already exist, as his body is dereferenced at once.
        const IUnitBody& player = *_playerProvider->Player()->Body();
        const Vector3 forward = player.Forward();
        // A new blueprint takes over the ids and gets its own place. With the player at (0, 0, 0)
        // facing (0, 0, 1), the NPC stands at (0, 0, 8) and looks along (0, 0, -1).
        BaseNpcBlueprint placed;
        placed.OverrideUnitId(blueprint.UnitId())
            .OverrideSkinId(blueprint.SkinId())
            .OverrideWeaponId(blueprint.WeaponId())
            .OverrideAgentAiId(blueprint.AgentBehaviourId())
            .SetPositionAndRotation(player.Position() + forward * Ahead, LookRotation(-forward));
        IUnit* npc = _unitFactory->SpawnNpc(placed);
        // Runs on the caller's blueprint, not on placed, which received only the ids and the
        // place.
        blueprint.InvokeInitialize(npc);
        npc->DeathHandler()->OnDeathFinished().Add({this, &NpcCheatService::RemoveNpc});
        _spawnedNpc.push_back(npc);
    }
    // Ends because RemoveNpc erases each unit from the list; a range-for would have its iterators
    // invalidated by that erase.
    void Clear() override {
        while (!_spawnedNpc.empty()) RemoveNpc(_spawnedNpc.back());
    }
    void SetAllBehaviours(const AgentBehaviourId& globalBehaviourId) override {
        const UnitAgentConfig& behaviour = *_aiDatabase->Get(globalBehaviourId);
        for (NpcController* npc : _npcProvider->ActiveNPC().Items()) {
            if (npc->GetAgent() != nullptr) _agentFactory->Update(*npc->GetAgent(), behaviour);
        }
    }

private:
    void OnRestart(const MissionRestartSignal&) { Clear(); }
    void RemoveNpc(IUnit* npc) {
        // Unsubscribes before the unit goes back, so a unit the factory hands out again wouldn't
        // carry this handler.
        npc->DeathHandler()->OnDeathFinished().Remove({this, &NpcCheatService::RemoveNpc});
        std::erase(_spawnedNpc, npc);
        _unitFactory->Return(npc);
    }

    IUnitFactory* _unitFactory;
    IPlayerProvider* _playerProvider;
    INpcProvider* _npcProvider;
    AgentFactory* _agentFactory;
    IAgentAiDatabase* _aiDatabase;
    SignalBus* _signalBus;
    Subscription _restarts;
    std::vector<IUnit*> _spawnedNpc;
};

}  // namespace

BINDING(NpcCheatService) { builder.BindInterfacesTo<NpcCheatService>(); }

}  // namespace game
