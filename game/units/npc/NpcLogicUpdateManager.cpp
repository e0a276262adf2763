#include "game/units/npc/NpcLogicUpdateManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/units/npc/NpcController.h"
#include "game/units/shooting/controllers/NPCWeaponController.h"

namespace game {

BINDING(NpcLogicUpdateManager) { builder.BindInterfacesAndSelfTo<NpcLogicUpdateManager>(); }

NpcLogicUpdateManager::NpcLogicUpdateManager(IGameFeaturesConfiguration* gameFeaturesConfiguration)
    : _gameFeaturesConfiguration(gameFeaturesConfiguration) {
    _npcs.reserve(30);
}

void NpcLogicUpdateManager::Initialize() {
    _logicUpdateFrequency = std::max(1, _gameFeaturesConfiguration->FramesAmountToSpreadAiCalculations());
}

void NpcLogicUpdateManager::Register(NpcController* controller) {
    if (std::none_of(_npcs.begin(), _npcs.end(), [controller](const Npc& npc) { return npc.Mind == controller; })) {
        _npcs.push_back({controller, controller->Object().Get<NPCWeaponController>()});
    }
}
void NpcLogicUpdateManager::Unregister(NpcController* controller) {
    std::erase_if(_npcs, [controller](const Npc& npc) { return npc.Mind == controller; });
}

bool NpcLogicUpdateManager::IsFullUpdate(std::size_t index) const {
    const auto frequency = static_cast<std::size_t>(_logicUpdateFrequency);
    return static_cast<std::size_t>(Clock::Frame()) % frequency == index % frequency;
}
template <class Step> void NpcLogicUpdateManager::ForEach(const char* what, Step step) {
    for (std::size_t i = 0; i < _npcs.size(); ++i) {
        try {
            step(_npcs[i], IsFullUpdate(i));
        } catch (...) {  // the others carry on
            Log::Exception(std::current_exception(), what);
        }
    }
}

void NpcLogicUpdateManager::Tick() {
    ForEach("An NPC's mind", [](const Npc& npc, bool isFullUpdate) {
        npc.Mind->UpdateLogic(isFullUpdate);
        if (npc.Weapon != nullptr) npc.Weapon->UpdateWeapon(isFullUpdate);
    });
}
void NpcLogicUpdateManager::LateTick() {
    ForEach("An NPC's weapon", [](const Npc& npc, bool isFullUpdate) {
        if (npc.Weapon != nullptr) npc.Weapon->LateUpdateWeapon(isFullUpdate);
    });
}

}  // namespace game
