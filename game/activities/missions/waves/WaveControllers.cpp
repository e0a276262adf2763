#include <algorithm>
#include <array>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/AllOf.h"
#include "game/activities/missions/waves/IWaves.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class WaveController final : public Implements<IWaveController> {
public:
    WaveController(std::shared_ptr<const IWaveConfiguration> waveConfiguration, IWaveEntityFactory* waveEntityFactory)
        : _waveConfiguration(std::move(waveConfiguration)), _waveEntityFactory(waveEntityFactory) {}
    Event<const WaveEntityEvent&>& OnHandleEvent() override { return _onHandleEvent; }
    void AddLivingTo(std::vector<IUnit*>& enemies) const override {
        for (const auto& entity : _entitySet) entity->AddLivingTo(enemies);
    }

    /// Spawns one enemy per frame. Once started, a wave is completed unless it is cleared meanwhile.
    Task<> SpawnWaveAsync(CancellationToken /*cancellationToken*/) override {
        _isCleared = false;
        for (std::size_t i = 0; i < _waveConfiguration->EntitySet().size() && !_isCleared; ++i) {
            const std::shared_ptr<IWaveEntity> entity = _waveEntityFactory->Spawn(_waveConfiguration->EntitySet()[i]);
            entity->OnHandleEvent().Add({this, &WaveController::HandleEvent});
            _entitySet.push_back(entity);
            entity->Start();
            co_await NextFrame{};
        }
    }
    Task<> ClearAsync(MissionClearReason reason) override {
        _isCleared = true;
        AllOf all;
        for (std::size_t i = 0; i < _entitySet.size(); ++i) {
            _entitySet[i]->OnHandleEvent().Remove({this, &WaveController::HandleEvent});
            try {
                co_await _entitySet[i]->StopAsync(reason);
            } catch (...) {
                all.Keep();
            }
        }
        _entitySet.clear();
        all.ThrowFirst();
    }

private:
    void HandleEvent(const WaveEntityEvent& entityEvent) { _onHandleEvent(entityEvent); }

    std::shared_ptr<const IWaveConfiguration> _waveConfiguration;
    IWaveEntityFactory* _waveEntityFactory;
    std::vector<std::shared_ptr<IWaveEntity>> _entitySet;  // in spawn order
    bool _isCleared = false;
    Event<const WaveEntityEvent&> _onHandleEvent;
};

class WaveControllerFactory final : public Implements<IWaveControllerFactory> {
public:
    explicit WaveControllerFactory(IWaveEntityFactory* waveEntityFactory) : _waveEntityFactory(waveEntityFactory) {}
    std::shared_ptr<IWaveController> Create(std::shared_ptr<const IWaveConfiguration> configuration) override {
        return MakeShared<WaveController>(std::move(configuration), _waveEntityFactory);
    }

private:
    IWaveEntityFactory* _waveEntityFactory;
};

/// Counts the enemies that have appeared and those that are left.
class WaveSetState final : public IWaveSetStateProvider, public IWaveObserver {
public:
    int CurrentWave() const override { return _currentWave; }
    int ActiveEntities(WaveEntityType type) const override { return Of(type).Active; }
    int SpawnedEntities(WaveEntityType type) const override { return Of(type).Spawned; }
    int DestroyedEntities(WaveEntityType type) const override { return Of(type).Destroyed; }

    void OnHandleEntityEvent(const WaveEntityEvent& entityEvent) override {
        Counts& counts = _counts[static_cast<std::size_t>(entityEvent.EntityType)];
        switch (entityEvent.EventType) {
            case WaveEntityEventType::Spawn:
                counts.Spawned += entityEvent.Amount;
                counts.Active += entityEvent.Amount;
                break;
            case WaveEntityEventType::Destroy:
                counts.Destroyed += entityEvent.Amount;
                counts.Active -= entityEvent.Amount;
                break;
            case WaveEntityEventType::DetectPlayer:
                break;
            default:
                throw ArgumentOutOfRangeError("Unknown event of a wave", "entityEvent");
        }
    }
    void OnWaveStarted(int waveNumber) override { _currentWave = waveNumber; }
    void OnCleared() override {
        _currentWave = 0;
        _counts = {};
    }

private:
    struct Counts {
        int Spawned = 0, Active = 0, Destroyed = 0;
    };
    const Counts& Of(WaveEntityType type) const { return _counts[static_cast<std::size_t>(type)]; }

    int _currentWave = 0;
    std::array<Counts, 2> _counts;
};

class WaveSetController final : public Implements<IWaveSetController> {
public:
    WaveSetController(std::shared_ptr<const IWaveSetConfiguration> waveSetConfiguration,
                      IWaveControllerFactory* waveControllerFactory)
        : _waveSetConfiguration(std::move(waveSetConfiguration)), _waveControllerFactory(waveControllerFactory) {
        _observers.push_back(&_waveState);  // first, so that the others read current values
    }
    const IWaveSetStateProvider& StateProvider() const override { return _waveState; }
    std::vector<IUnit*> LivingEnemies() const override {
        std::vector<IUnit*> enemies;
        for (const auto& wave : _waves) wave->AddLivingTo(enemies);
        return enemies;
    }
    void AddListener(IWaveObserver* observer) override {
        if (std::find(_observers.begin(), _observers.end(), observer) == _observers.end()) {
            _observers.push_back(observer);
        }
    }
    void RemoveListener(IWaveObserver* observer) override { std::erase(_observers, observer); }

    Task<> SpawnWavesAsync(std::shared_ptr<IWaveSpawnValidator> validator,
                           CancellationToken cancellationToken) override {
        while (!cancellationToken.IsCancelled()) {
            co_await validator->WaitUntilSpawnAllowedAsync(cancellationToken);
            if (cancellationToken.IsCancelled()) co_return;
            const std::shared_ptr<IWaveController> wave =
                _waveControllerFactory->Create(_waveSetConfiguration->GetWaveConfig(static_cast<int>(_waves.size())));
            wave->OnHandleEvent().Add({this, &WaveSetController::HandleEvent});
            _waves.push_back(wave);
            co_await wave->SpawnWaveAsync(cancellationToken);
            if (_waves.empty()) co_return;  // cleared meanwhile
            Tell([number = static_cast<int>(_waves.size())](IWaveObserver& observer) {
                observer.OnWaveStarted(number);
            });
        }
    }
    Task<> ClearAsync(MissionClearReason reason) override {
        AllOf all;
        const std::vector<std::shared_ptr<IWaveController>> waves = std::exchange(_waves, {});
        for (std::size_t i = 0; i < waves.size(); ++i) {
            waves[i]->OnHandleEvent().Remove({this, &WaveSetController::HandleEvent});
            try {
                co_await waves[i]->ClearAsync(reason);
            } catch (...) {
                all.Keep();
            }
        }
        Tell([](IWaveObserver& observer) { observer.OnCleared(); });
        all.ThrowFirst();
    }

private:
    void HandleEvent(const WaveEntityEvent& entityEvent) {
        Tell([&](IWaveObserver& observer) { observer.OnHandleEntityEvent(entityEvent); });
    }
    template <class Call> void Tell(const Call& call) {
        for (IWaveObserver* observer : std::vector(_observers)) call(*observer);
    }

    std::shared_ptr<const IWaveSetConfiguration> _waveSetConfiguration;
    IWaveControllerFactory* _waveControllerFactory;
    WaveSetState _waveState;
    std::vector<IWaveObserver*> _observers;
    std::vector<std::shared_ptr<IWaveController>> _waves;  // those already started
};

class WaveControllerSetFactory final : public Implements<IWaveControllerSetFactory> {
public:
    explicit WaveControllerSetFactory(IWaveControllerFactory* waveControllerFactory)
        : _waveControllerFactory(waveControllerFactory) {}
    std::shared_ptr<IWaveSetController> Create(std::shared_ptr<const IWaveSetConfiguration> configuration) override {
        return MakeShared<WaveSetController>(std::move(configuration), _waveControllerFactory);
    }

private:
    IWaveControllerFactory* _waveControllerFactory;
};

}  // namespace

BINDING(WaveControllerFactory) { builder.BindInterfacesTo<WaveControllerFactory>(); }
BINDING(WaveControllerSetFactory) { builder.BindInterfacesTo<WaveControllerSetFactory>(); }

}  // namespace game
