#include "game/Units/NPC/NpcLogicUpdateManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/NPC/NpcController.h"
#include "game/Velmora/Common/Metagame/Configuration/IGameFeaturesConfiguration.h"

namespace game {

BINDING(NpcLogicUpdateManager) { builder.BindInterfacesAndSelfTo<NpcLogicUpdateManager>(); }

NpcLogicUpdateManager::NpcLogicUpdateManager(IGameFeaturesConfiguration* gameFeaturesConfiguration)
    : _gameFeaturesConfiguration(gameFeaturesConfiguration) {
    _npcControllers.reserve(30);
}

void NpcLogicUpdateManager::Initialize() {
    _logicUpdateFrequency = std::max(1, _gameFeaturesConfiguration->FramesAmountToSpreadAiCalculations());
}

void NpcLogicUpdateManager::Register(NpcController* controller) {
    if (std::find(_npcControllers.begin(), _npcControllers.end(), controller) == _npcControllers.end()) {
        _npcControllers.push_back(controller);
    }
}
void NpcLogicUpdateManager::Unregister(NpcController* controller) { std::erase(_npcControllers, controller); }

void NpcLogicUpdateManager::Tick() {
    const auto frame = static_cast<std::size_t>(Clock::Frame());
    const auto frequency = static_cast<std::size_t>(_logicUpdateFrequency);
    for (std::size_t i = 0; i < _npcControllers.size(); ++i) {
        try {
            _npcControllers[i]->UpdateLogic(frame % frequency == i % frequency);
        } catch (...) {  // the others go on
            Log::Exception(std::current_exception(), "An NPC's mind");
        }
    }
}

}  // namespace game
