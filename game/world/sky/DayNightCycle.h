#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/time/IDayNightCycle.h"

namespace game {

class IDayNightCycleConfiguration;

/// The clock of the city. It isn't saved: every game starts at the same hour.
class DayNightCycle final : public Implements<IDayNightCycle, IDayNightCycleCheatService, IInitializable, ITickable> {
public:
    explicit DayNightCycle(IDayNightCycleConfiguration* configuration) : _configuration(configuration) {}
    IReadOnlyReactiveProperty<float>& NormalizedTime() override { return _normalizedTime; }
    float TimeScale() const override { return _timeScale; }
    void SetTimeScale(float timeScale) override { _timeScale = timeScale; }
    void SetNormalizedTime(float normalizedTime) override;
    void Initialize() override;
    void Tick() override;

private:
    IDayNightCycleConfiguration* _configuration;
    float _elapsedTime = 0;  // s into the day
    ReactiveProperty<float> _normalizedTime;
    float _timeScale = 1;
};

}  // namespace game
