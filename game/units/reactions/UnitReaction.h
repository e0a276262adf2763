#pragma once
#include <memory>
#include <string>

#include "engine/base/Lifetime.h"
#include "game/units/reactions/IUnitReaction.h"
#include "game/units/reactions/UnitReactionData.h"

namespace game {

class ICoroutineContainer;
class IUnit;

/// The base of all reactions. A unit has one object of each kind, which is reused for every run.
class UnitReaction : public Lifetime, public IUnitReaction {
public:
    ~UnitReaction() override;
    SkillStatus Status() const override { return _status; }
    Event<SkillStatus>& SetState() override { return _setState; }
    void Begin(std::shared_ptr<const UnitReactionData> data) override;  // interrupts it first if it is running
    void Interrupt() override;
    void HideProcess() override { SetStatus(SkillStatus::Inactive); }
    std::string ToString() const;

protected:
    explicit UnitReaction(IUnit* unit);
    virtual void StopRoutine();
    virtual void PreStart() {}
    virtual void Start() = 0;
    virtual void OnComplete() = 0;
    virtual void OnInterrupt() = 0;
    void Complete();

    IUnit* const Unit;
    ICoroutineContainer& CoroutineContainer;
    std::shared_ptr<const UnitReactionData> _reactionData;  // for the current run, or the last one

private:
    void SetStatus(SkillStatus status);
    void ApplyAttributes();
    void RemoveAttributes();

    SkillStatus _status = SkillStatus::Inactive;
    Event<SkillStatus> _setState;
};

template <class DataKind> class UnitReactionOf : public UnitReaction {
protected:
    using UnitReaction::UnitReaction;
    const DataKind* Data() const { return static_cast<const DataKind*>(_reactionData.get()); }  // nullptr: never ran
};

}  // namespace game
