#pragma once
#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "game/units/reactions/UnitReaction.h"

namespace game {

/// A flinch that lasts as long as its animation. Meanwhile, somebody too close to his attacker slides away from him.
class HitReaction final : public UnitReactionOf<HitReactionData> {
public:
    explicit HitReaction(IUnit* unit);
    ~HitReaction() override;
    bool HasDeathValidator() const override { return Data() != nullptr && Data()->blockDeath; }

private:
    static constexpr float DistanceToInflicter = 0.5f;  // m between the two bodies

    void StopRoutine() override;
    void Start() override;
    void OnComplete() override;
    void OnInterrupt() override;
    void TryControlDistance(float duration);
    Routine ControlDistance(Ref<IUnit> inflictor, float duration);

    ICoroutineContainer& _distanceCoroutine;
};

/// Stunned: the unit can do nothing for a while.
class StunnReaction final : public UnitReactionOf<StunnReactionData> {
public:
    explicit StunnReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return false; }

private:
    void Start() override;
    void OnComplete() override { StunEnded(); }
    void OnInterrupt() override { StunEnded(); }
    void StunEnded();
};

class AddPassiveSkillReaction final : public UnitReactionOf<AddPassiveSkillReactionData> {
public:
    explicit AddPassiveSkillReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return false; }

private:
    void Start() override;
    void OnComplete() override {}
    void OnInterrupt() override {}
};

class DropWeaponReaction final : public UnitReactionOf<DropWeaponReactionData> {
public:
    explicit DropWeaponReaction(IUnit* unit) : UnitReactionOf(unit) {}
    bool HasDeathValidator() const override { return false; }

private:
    void Start() override;
    void OnComplete() override {}
    void OnInterrupt() override {}
    void DropWeapon();
};

}  // namespace game
