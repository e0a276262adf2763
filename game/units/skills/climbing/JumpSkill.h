#pragma once
#include "engine/base/Vector.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/units/skills/AbstractActiveSkill.h"

namespace game {

struct JumpSkillModel : ActiveSkillModel {
    std::shared_ptr<IActiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    float jumpVerticalVelocity = 0;       // m/s, up
    Vector2 jumpForwardVelocityRange{0};  // m/s, forwards: from a standstill, and at full speed
    float maxVelocityMagnitude = 0;       // m/s: counts as full speed, and limits how fast he flies forwards
    float MoveSpeed = 4;                  // m/s², by which the stick steers in the air

    DESCRIBED(JumpSkillModel)
};

/// A jump at the unit's current speed, steered in the air until it lands.
class JumpSkill final : public ActiveSkillOf<JumpSkillModel> {
public:
    JumpSkill(IUnit* unit, const JumpSkillModel& data, IConfigProviderService* configProvider)
        : ActiveSkillOf(unit, data, configProvider) {}
    bool IsAvailable(std::string_view family, ButtonState buttonState) override;
    void Interrupt() override;

protected:
    void OnBeforeUse() override;
    void OnUse(ButtonState buttonState) override;
    Routine SkillSequence() override;
    void FinalizeSkill() override;

private:
    enum class JumpState { Begin, InAir, OnGround };
    Vector3 TakeOffVelocity() const;
    Task<> MoveInAir(CancellationToken token);
    void Steer(float seconds);
    bool IsThrownByTrampoline() const;

    CancellationSource _cancellationTokenSource;
    Vector3 _cachedSpeed{0};  // over ground, at take-off
};

}  // namespace game
