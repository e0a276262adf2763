#include <vector>

#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/progress/IGameMetricConsumer.h"
#include "game/metagame/progress/IGameMetricObservable.h"

namespace game {
namespace {

/// Passes each metric that the game writes to everything that counts them.
class GameMetricController final : public Implements<INeedInitialize, IDisposable> {
public:
    GameMetricController(IGameMetricObservable* gameMetricObservable,
                         std::vector<IGameMetricConsumer*> gameMetricConsumers)
        : _gameMetricObservable(AssertUtils::NotNull(gameMetricObservable, "gameMetricObservable")),
          _gameMetricConsumers(std::move(gameMetricConsumers)) {}
    void Initialize() override { _gameMetricObservable.Subscribe({this, &GameMetricController::ProcessGameMetric}); }
    void Dispose() override { _gameMetricObservable.Unsubscribe({this, &GameMetricController::ProcessGameMetric}); }

private:
    void ProcessGameMetric(const GameMetricSignal& signal) {
        for (IGameMetricConsumer* consumer : _gameMetricConsumers) consumer->ConsumeMetric(*signal.GameMetric);
    }

    IGameMetricObservable& _gameMetricObservable;
    std::vector<IGameMetricConsumer*> _gameMetricConsumers;
};

}  // namespace

BINDING(GameMetricController) { builder.BindInterfacesTo<GameMetricController>(); }

}  // namespace game
