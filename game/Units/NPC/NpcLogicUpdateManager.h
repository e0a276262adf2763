#pragma once
#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/Infrastructure/INeedInitialize.h"

namespace game {
using namespace engine;

class IGameFeaturesConfiguration;
class NpcController;

/// Lets all NPCs think, each frame. What costs more, to look around, is spread: each does it every few frames.
class NpcLogicUpdateManager final : public Implements<INeedInitialize, ITickable> {
public:
    explicit NpcLogicUpdateManager(IGameFeaturesConfiguration* gameFeaturesConfiguration);
    void Initialize() override;
    void Tick() override;
    void Register(NpcController* controller);  // once
    void Unregister(NpcController* controller);

private:
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    std::vector<NpcController*> _npcControllers;
    int _logicUpdateFrequency = 1;  // frames from one look to the next
};

}  // namespace game
