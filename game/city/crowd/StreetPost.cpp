#include "game/city/crowd/StreetPost.h"

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/camera/PictureUtility.h"
#include "game/city/crowd/ICityCrowdService.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

DESCRIBE(StreetPost, Who, MinimalQualityLevel, ComesWithin, LeavesBeyond)

void StreetPost::Construct(IUnitFactory* unitFactory, IPlayerProvider* playerProvider,
                           ICityCrowdStopAreaStorage* stopAreaStorage, IPerformanceService* performanceService) {
    _unitFactory = unitFactory;
    _playerProvider = playerProvider;
    _stopAreaStorage = stopAreaStorage;
    _performanceService = performanceService;
}

void StreetPost::OnStart() {
    if (_unitFactory != nullptr) StartRoutine(Watch());
}

Routine StreetPost::Watch() {
    constexpr float Period = 0.7f;  // s
    bool isManned = false, wasNear = false;
    for (;; co_await Seconds{Period}) {
        if (_unit && !_unit->Body()->Transform()->Object().IsActive()) Leave();  // dead and already removed
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr) continue;
        const Vector3 place = GetTransform().Position();
        const float distance = Distance(player->Body()->Position(), place);
        const bool isClosed = _isClosed || _stopAreaStorage->Contains(place) ||  // a mission is played here
                              _performanceService->CurrentQualityLevel() < MinimalQualityLevel;
        const bool isNear = distance < ComesWithin;
        if (!isManned && isNear && !isClosed) {
            // After a mission the player may be looking at the empty place.
            isManned = !wasNear || !PictureUtility::IsPersonInPicture(place);
            if (isManned) Come();
        } else if (isManned && (distance > LeavesBeyond || isClosed)) {
            isManned = false;
            Leave();
        }
        wasNear = isNear;
    }
}

void StreetPost::Come() {
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(Who)
        .SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation())
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    _unit = _unitFactory->SpawnNpc(blueprint);
}
void StreetPost::Leave() {
    if (_unit) _unitFactory->Return(_unit.Get());
    _unit = nullptr;
}

}  // namespace game
