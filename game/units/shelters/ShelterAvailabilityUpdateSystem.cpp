#include "game/units/shelters/ShelterAvailabilityUpdateSystem.h"

#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shelters/IShelter.h"
#include "game/units/shelters/IShelterProvider.h"

namespace game {

BINDING(ShelterAvailabilityUpdateSystem) { builder.BindInterfacesTo<ShelterAvailabilityUpdateSystem>(); }

ShelterAvailabilityUpdateSystem::ShelterAvailabilityUpdateSystem(IPlayerProvider* playerProvider,
                                                                 IShelterProvider* shelterProvider)
    : _playerProvider(AssertUtils::NotNull(playerProvider, "playerProvider")),
      _shelterProvider(AssertUtils::NotNull(shelterProvider, "shelterProvider")) {}

Task<> ShelterAvailabilityUpdateSystem::UpdateForever() {
    while (true) {
        co_await NextUpdate{};
        try {
            Update();
        } catch (...) {
            Log::Exception(std::current_exception(), "A shelter");  // the others still need their update
        }
    }
}

void ShelterAvailabilityUpdateSystem::Update() {
    if (!_playerProvider.IsPlayerExist()) return;
    const Vector3 playerPosition = _playerProvider.Player()->Body()->Position();
    if (_waiting.empty()) BeginPass(playerPosition);
    for (int i = 0; i < PerformSheltersPerStep && !_waiting.empty(); ++i) {
        const Ref<IShelter> shelter = std::move(_waiting.back());
        _waiting.pop_back();
        if (shelter) shelter->State().Update(playerPosition);
    }
}

void ShelterAvailabilityUpdateSystem::BeginPass(Vector3 playerPosition) {
    for (int id : _shelterProvider.ShelterGroups()) {
        const Ref<IShelterZoneAreaSet>* zone = _shelterProvider.ShelterZones().Find(id);
        if (!zone || !*zone || !(*zone)->IsAvailableForUpdate(playerPosition)) continue;
        for (IShelter* shelter : (*zone)->Shelters()) _waiting.emplace_back(shelter);
    }
}

}  // namespace game
