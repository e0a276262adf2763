/*
 * Ties the player, the grid service and the scene-loaded signal together. Construction only stores
 * what it is given; Initialize makes the connections.
 */
#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/world/grid/SceneGridService.h"

namespace game {

class SignalBus;
struct SceneLoadedSignal;

/// Makes the city's grid follow the player.
class SceneGridController final : public Implements<INeedInitialize> {
public:
    SceneGridController(SignalBus* signalBus, ISceneGridService* sceneGridService, IPlayerProvider* playerProvider)
        : _signalBus(signalBus), _sceneGridService(sceneGridService), _observer(playerProvider) {}
    void Initialize() override;

private:
    void OnSceneLoaded(const SceneLoadedSignal& signal);

    SignalBus* _signalBus;
    ISceneGridService* _sceneGridService;
    // The service keeps a pointer to this member, so the controller must live as long as the
    // service may tick.
    PlayerSceneGridObserver _observer;
    Subscription _sceneLoaded;
};

}  // namespace game
