#pragma once
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IGameFeaturesConfiguration;
class NPCWeaponController;
class NpcController;

/// Runs all NPCs' minds each frame. Their senses cost more, so each NPC only uses them every few frames.
class NpcLogicUpdateManager final : public Implements<INeedInitialize, ITickable, ILateTickable> {
public:
    explicit NpcLogicUpdateManager(IGameFeaturesConfiguration* gameFeaturesConfiguration);
    void Initialize() override;
    void Tick() override;
    void LateTick() override;                  // makes their hands follow what they hold
    void Register(NpcController* controller);  // only once each
    void Unregister(NpcController* controller);

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    struct Npc {
        NpcController* Mind;
        NPCWeaponController* Weapon;  // may be absent
    };
    bool IsFullUpdate(std::size_t index) const;
    template <class Step> void ForEach(const char* what, Step step);

    std::vector<Npc> _npcs;
    int _logicUpdateFrequency = 1;  // frames between uses of the senses
};

}  // namespace game
