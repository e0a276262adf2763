#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/activities/roosters/GameTimer.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

/// Walks back and forth in its arena.
class RoosterBase : public Component {
public:
    Event<bool>& OnDebuff() { return _onDebuff; }
    bool IsActive() const { return _isActive; }
    void SetIsActive(bool isActive) { _isActive = isActive; }
    void Move(float xInput);  // 1: forwards, -1: backwards
    void Debuff();            // slows it for a while
    bool IsDebuffed() const { return _debuff.IsRunning(); }
    void Play(const char* trigger);

protected:
    void OnUpdate() override;
    void SetArena(Vector3 center, float radius);

    Animator* animator = nullptr;

private:
    Event<bool> _onDebuff;
    GameTimer _debuff;
    bool _isSlow = false;
    Vector3 _arenaCenter{0};
    float _arenaRadius = 5;  // m
    bool _isActive = false;

    DESCRIBED(RoosterBase)
};

}  // namespace game
