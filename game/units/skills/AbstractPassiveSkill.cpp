#include "game/units/skills/AbstractPassiveSkill.h"

#include <algorithm>

namespace game {

void AbstractPassiveSkill::Activate() {
    if (!_isEnabled) return;
    _lifeTime = 0;
    if (_isActive) return;
    _isActive = true;
    EnableOnUnit();
}

void AbstractPassiveSkill::Deactivate() {
    _isActive = false;
    DisableOnUnit();
}

void AbstractPassiveSkill::Tick(float step) {
    if (!_isEnabled) return;
    _lifeTime += step;
    TryDeactivate();
    OnTick(step);
}

bool AbstractPassiveSkill::TryDeactivate() {
    if (_model.duration < 0) return false;
    if (_isActive && _lifeTime >= _model.duration) Deactivate();
    return true;
}

std::optional<float> AbstractPassiveSkill::TimeLeft() {
    if (!TryDeactivate()) return std::nullopt;
    return std::max(_model.duration - _lifeTime, 0.0f);
}

}  // namespace game
