#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "game/units/reactions/UnitReaction.h"

namespace game {

// Thrown up, falling, lying, standing up: each of them starts the next one. The unit's death waits until they are over.

class KnockdownReaction final : public UnitReactionOf<KnockdownReactionData> {
public:
    explicit KnockdownReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return true; }

private:
    void Start() override;
    void OnComplete() override;
    void OnInterrupt() override { RemoveAllProperties(); }
    void RequestKnockdown(int knockDownType);
    void PrepareUnit();
    Routine KnockDownSequence(int knockDownType);
    bool FliesOver() const;             // over his attacker, back first
    Vector3 GetLaunchVelocity() const;  // backwards and up
    void StartFallingDown();
    void RemoveAllProperties();

    Ref<IUnit> _inflictor;
};

class FallDownReaction final : public UnitReactionOf<FallDownReactionData> {
public:
    explicit FallDownReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return true; }

private:
    void Start() override;
    void OnComplete() override;
    void OnInterrupt() override { ResetState(); }
    Routine FallSequence(int fallingAnimation);
    void PrepareState();
    void StartGroundHitReaction();
    void ResetState();
};

class GroundHitReaction final : public UnitReactionOf<GroundHitReactionData> {
public:
    explicit GroundHitReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return true; }
    static bool IsFatalFall(const IUnit* unit);  // from a height of five times its own, but never the player

private:
    void Start() override;
    void OnComplete() override;
    void OnInterrupt() override { ReactionEnded(); }
    static bool HasConfiguredAnimation(const AnimatorTriggerInfo& trigger);
    Routine GroundHit(int knockDownAnimationIndex);
    void PlayGroundHitEffects();
    void DieOfTheFall();
    void StartStandUpReaction();
    void ReactionEnded();
};

class StandUpReaction final : public UnitReactionOf<StandUpReactionData> {
public:
    explicit StandUpReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return true; }

private:
    void Start() override;
    void OnComplete() override { ReactionEnded(); }
    void OnInterrupt() override { ReactionEnded(); }
    Routine StandUpSequence();
    bool CheckDeath();  // a dying unit dies now, and stays on the ground
    void ReactionEnded();
};

}  // namespace game
