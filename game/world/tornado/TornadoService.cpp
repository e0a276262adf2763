/*
 * Creates tornadoes from configured templates, on direct request or when a SpawnTornadoSignal
 * arrives. The service delegates creation and release to the factory, which looks up the template
 * by id and instantiates it. Only the signal path also places the tornado and sets its destroy
 * delay; a caller of GetTornado does that itself.
 */
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/signals/Signals.h"
#include "game/world/tornado/ITornado.h"
#include "game/world/tornado/TornadoConfig.h"

namespace game {
namespace {

class TornadoFactory final : public Implements<ITornadoFactory> {
public:
    TornadoFactory(IGameObjectFactory* gameObjectFactory, TornadoConfigsSet* tornadoConfigsSet)
        : _gameObjectFactory(AssertUtils::NotNull(gameObjectFactory, "gameObjectFactory")),
          _tornadoConfigsSet(AssertUtils::NotNull(tornadoConfigsSet, "tornadoConfigsSet")) {}

    ITornado* CreateTornado(const std::string& tornadoId) override {
        // The lookup gives a pointer, which is checked here before the template is read, so an
        // unknown id is reported as a missing config.
        const TornadoTemplateConfig& config = AssertUtils::NotNull(_tornadoConfigsSet.GetConfig(tornadoId), "config");
        return _gameObjectFactory.Instantiate(*config.tornadoTemplate, nullptr, true)->Get<ITornado>();
    }
    void ReleaseTornado(ITornado* tornado) override {
        // Null is accepted and ignored, so callers may release without checking first.
        if (tornado != nullptr) _gameObjectFactory.Destroy(tornado->GameObject());
    }

private:
    IGameObjectFactory& _gameObjectFactory;
    TornadoConfigsSet& _tornadoConfigsSet;
};

class TornadoService final : public Implements<ITornadoService, IInitializable> {
public:
    TornadoService(ITornadoFactory* tornadoFactory, SignalBus* signalBus)
        : _tornadoFactory(AssertUtils::NotNull(tornadoFactory, "tornadoFactory")),
          _signalBus(AssertUtils::NotNull(signalBus, "signalBus")) {}
    // Spawn signals are heard only from this call on, not from construction.
    void Initialize() override {
        _requests = _signalBus.Listen<SpawnTornadoSignal>({this, &TornadoService::OnSpawnTornado});
    }

    ITornado* GetTornado(const std::string& tornadoId) override { return _tornadoFactory.CreateTornado(tornadoId); }
    void ReleaseTornado(ITornado* tornado) override { _tornadoFactory.ReleaseTornado(tornado); }

private:
    void OnSpawnTornado(const SpawnTornadoSignal& signal) {
        ITornado* tornado = _tornadoFactory.CreateTornado(signal.TornadoId);
        tornado->SetPositionAndRotation(signal.Position, signal.Rotation);
        // The service keeps no pointer to a tornado spawned by a signal, so this delay is what it
        // leaves behind to end it.
        tornado->SetDestroyDelay(signal.DestroyDelay);
    }

    ITornadoFactory& _tornadoFactory;
    SignalBus& _signalBus;
    Subscription _requests;
};

}  // namespace

BINDING(TornadoFactory) { builder.BindInterfacesTo<TornadoFactory>(); }
BINDING(TornadoService) { builder.BindInterfacesTo<TornadoService>(); }

}  // namespace game
