#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"

namespace game {
namespace {

class GlobalActivitiesAggregator final
    : public Implements<IGlobalActivitiesProvider, IGlobalActivitiesStorage, IInitializable, IDisposable> {
public:
    IReadOnlyReactiveProperty<bool>& IsMissionRunning() override { return _isMissionRunning; }
    IReadOnlyReactiveProperty<bool>& IsEncounterRunning() override { return _isEncounterRunning; }
    IReadOnlyReactiveProperty<std::optional<bool>>& IsChallengeRunning() override { return _isChallengeRunning; }
    IReadOnlyReactiveProperty<bool>& IsFreePlayEventRunning() override { return _isFreePlayEventRunning; }
    void SetMissionState(bool isRunning) override { _isMissionRunning.SetValue(isRunning); }
    void SetEncounterState(bool isRunning) override { _isEncounterRunning.SetValue(isRunning); }
    void SetChallengeState(bool isRunning) override { _isChallengeRunning.SetValue(isRunning); }
    void SetFreePlayEventState(bool isRunning) override { _isFreePlayEventRunning.SetValue(isRunning); }
    void Initialize() override {}
    void Dispose() override {}

private:
    ReactiveProperty<bool> _isMissionRunning{false}, _isEncounterRunning{false};
    ReactiveProperty<std::optional<bool>> _isChallengeRunning;
    ReactiveProperty<bool> _isFreePlayEventRunning{false};
};

}  // namespace

BINDING(GlobalActivitiesAggregator) { builder.BindInterfacesTo<GlobalActivitiesAggregator>(); }

}  // namespace game
