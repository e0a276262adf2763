/*
 * Keeps the lists of NPCs in play that other code reads, and enters NPCs with the logic update
 * manager. Activate and Disable only queue a request, and Tick carries requests out through Add
 * and Remove. Forget and AddTakingDamageNpc change the lists at once.
 */
#include <algorithm>
#include <deque>
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLogicUpdateManager.h"

namespace game {
namespace {

/// All NPCs in play. Arrivals and departures take effect, in order, on the next tick, so lists don't change while
/// somebody loops through them.
class NpcProvider final : public Implements<INpcProvider, ITickable> {
public:
    explicit NpcProvider(NpcLogicUpdateManager* npcLogicUpdateManager)
        : _npcLogicUpdateManager(npcLogicUpdateManager) {}

    IReadOnlyReactiveCollection<NpcController*>& ActiveEnemy() override { return _enemyNpcControllers; }
    IReadOnlyReactiveCollection<NpcController*>& TakingDamageNpc() override { return _takingDamageNpcControllers; }
    std::span<IUnit* const> AliveEnemies() const override { return _playerEnemies; }
    std::span<IUnit* const> AliveNpcUnits() const override { return _aliveNpcUnits; }
    IReadOnlyReactiveCollection<NpcController*>& ActiveNPC() override { return _activeNPC; }
    void Activate(NpcController* npc) override { _npcRequest.push_back({npc, true}); }
    void Disable(NpcController* npc) override { _npcRequest.push_back({npc, false}); }
    // Queued requests go first; otherwise a later Tick would still use this pointer. The removal
    // doesn't wait for the tick, so don't call this while looping through the lists. The NPC must
    // still have its unit here, because Remove asks for it.
    void Forget(NpcController* npc) override {
        std::erase_if(_npcRequest, [npc](const NpcAddRequest& request) { return request.Npc == npc; });
        Remove(npc);
    }
    void AddTakingDamageNpc(NpcController* npc) override { AddOnce(_takingDamageNpcControllers, npc); }

    void Tick() override {
        while (!_npcRequest.empty()) {
            // Copied and popped before it is handled, so a request queued meanwhile goes to the
            // back and is still handled in this tick. Activate followed by Disable before a tick
            // adds the NPC, then removes it.
            const NpcAddRequest request = _npcRequest.front();
            _npcRequest.pop_front();
            if (request.Add) {
                Add(request.Npc);
            } else {
                Remove(request.Npc);
            }
        }
    }

private:
    struct NpcAddRequest {
        NpcController* Npc;
        bool Add;
    };

    static void AddOnce(ReactiveCollection<NpcController*>& list, NpcController* npc) {
        const auto items = list.Items();
        if (std::find(items.begin(), items.end(), npc) == items.end()) list.Add(npc);
    }
    static void AddOnce(std::vector<IUnit*>& list, IUnit* unit) {
        if (std::find(list.begin(), list.end(), unit) == list.end()) list.push_back(unit);
    }

    // The role is read only here: an NPC whose role changes later stays in the lists it was put
    // in. Activating one twice leaves single entries.
    void Add(NpcController* npc) {
        IUnit* unit = npc->Unit();
        AddOnce(_aliveNpcUnits, unit);
        AddOnce(_activeNPC, npc);
        if (npc->Role() != NpcRole::Neutral) {
            AddOnce(_playerEnemies, unit);
            AddOnce(_enemyNpcControllers, npc);
        }
        _npcLogicUpdateManager->Register(npc);
    }
    // Ignores the role and tries all lists, so nothing is left behind even if the role has changed
    // since Add.
    void Remove(NpcController* npc) {
        _npcLogicUpdateManager->Unregister(npc);
        std::erase(_playerEnemies, npc->Unit());
        std::erase(_aliveNpcUnits, npc->Unit());
        _activeNPC.Remove(npc);
        _enemyNpcControllers.Remove(npc);
        _takingDamageNpcControllers.Remove(npc);
    }

    ReactiveCollection<NpcController*> _enemyNpcControllers;  // all but citizens, as in _playerEnemies
    ReactiveCollection<NpcController*> _takingDamageNpcControllers;
    ReactiveCollection<NpcController*> _activeNPC;
    std::vector<IUnit*> _playerEnemies, _aliveNpcUnits;
    NpcLogicUpdateManager* _npcLogicUpdateManager;
    std::deque<NpcAddRequest> _npcRequest;
};

}  // namespace

BINDING(NpcProvider) { builder.BindInterfacesTo<NpcProvider>(); }

}  // namespace game
