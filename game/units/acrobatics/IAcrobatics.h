#pragma once
#include "engine/base/ReactiveProperty.h"
#include "game/common/input/ButtonState.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;
struct InputActionId;
struct JumpOverObstacleConfig;
struct PullUpAcrobaticsConfig;

class IAcrobaticsConfiguration {
public:
    virtual ~IAcrobaticsConfiguration() = default;
    virtual const InputActionId& JumpAction() const = 0;
    virtual ButtonState JumpButtonState() const = 0;
    virtual const ActiveSkillModel* BasicJumpSkill() const = 0;
    virtual PullUpAcrobaticsConfig& PullUpConfig() = 0;                  // stages switch it while playing
    virtual game::JumpOverObstacleConfig& JumpOverObstacleConfig() = 0;  // stages switch it while playing
    virtual bool HideWeaponDuringJump() const = 0;
    virtual bool ActiveAutomaticsInBattle() const = 0;
};

/// Jumping, vaulting and climbing.
class IAcrobatics {
public:
    virtual ~IAcrobatics() = default;
    virtual IAcrobaticsConfiguration* Config() const = 0;
    virtual IReadOnlyReactiveProperty<bool>& CanJump() = 0;
    virtual bool IsPerformAction() const = 0;
    virtual bool TryJump() = 0;
    virtual void Reset() = 0;
    virtual void SetIsFlying(bool isFlying) = 0;  // while flying, there is nothing to climb over
};

}  // namespace game
