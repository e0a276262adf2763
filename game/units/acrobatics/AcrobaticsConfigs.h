#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/input/ButtonState.h"
#include "game/common/input/InputActionId.h"
#include "game/units/acrobatics/IAcrobatics.h"

namespace game {
using namespace engine;

struct ActiveSkillModel;

struct JumpOverObstacleConfig {
    bool isActive = false;           // stages can switch it
    bool drawGizmo = true;           // while the option Lines is on
    bool autoJump = false;           // without a press
    Vector2 jumpHeightLimit{0};      // lowest and highest top, in metres above the feet
    float maxDistanceToSurface = 0;  // metres ahead
    float maxJumpLength = 0;         // thickest obstacle, in metres
    const ActiveSkillModel* jumpOverObstacleSkill = nullptr;

    DESCRIBED(JumpOverObstacleConfig)
};
struct PullUpAcrobaticsConfig {
    bool isActive = false;                    // stages can switch it
    bool autoPullUp = false;                  // without a press
    Vector2 minMaxPullUpHeightStandstill{0};  // lowest and highest ledge, in metres above the feet
    bool canPullUpInAir = false;
    Vector2 minMaxPullUpHeightAir{0};
    float maxDistanceToSurface = 0.6f;  // metres ahead
    float minWallHeight = 0.9f;         // height at which it checks for a wall
    const ActiveSkillModel* skill = nullptr;

    DESCRIBED(PullUpAcrobaticsConfig)
};
struct AcrobaticsConfig : IAcrobaticsConfiguration {
    const InputActionId& JumpAction() const override { return jumpAction; }
    ButtonState JumpButtonState() const override { return jumpButtonState; }
    const ActiveSkillModel* BasicJumpSkill() const override { return jumpSkill; }
    PullUpAcrobaticsConfig& PullUpConfig() override { return pullUpConfig; }
    game::JumpOverObstacleConfig& JumpOverObstacleConfig() override { return jumpOverObstacleConfig; }
    bool HideWeaponDuringJump() const override { return hideWeaponDuringJump; }
    bool ActiveAutomaticsInBattle() const override { return activeAutomaticsInBattle; }

    InputActionId jumpAction;
    ButtonState jumpButtonState = ButtonState::None;
    const ActiveSkillModel* jumpSkill = nullptr;
    bool hideWeaponDuringJump = false;
    PullUpAcrobaticsConfig pullUpConfig;
    game::JumpOverObstacleConfig jumpOverObstacleConfig;
    bool activeAutomaticsInBattle = false;

    DESCRIBED(AcrobaticsConfig)
};

}  // namespace game
