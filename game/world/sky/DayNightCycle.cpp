#include "game/world/sky/DayNightCycle.h"

#include "engine/loop/Clock.h"
#include "game/common/Binding.h"
#include "game/world/sky/DayNightCycleConfig.h"

namespace game {

BINDING(DayNightCycle) { builder.BindInterfacesTo<DayNightCycle>(); }

void DayNightCycle::Initialize() {
    _elapsedTime = _configuration->InitialTime();
    _timeScale = 1;
}
void DayNightCycle::SetNormalizedTime(float normalizedTime) {
    _elapsedTime = _configuration->DayDuration() * normalizedTime;
}
void DayNightCycle::Tick() {
    const float day = _configuration->DayDuration();
    if (day <= 0) return;
    _elapsedTime += Clock::Delta() * _timeScale;
    if (_elapsedTime > day) _elapsedTime -= day;
    _normalizedTime.SetValue(_elapsedTime / day);
}

}  // namespace game
