#pragma once
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/death/UnitDeathListener.h"

namespace game {

class ICoroutineContainer;
class SignalBus;

/// Takes a dying unit to its death, and back. How a death looks is up to each kind of unit.
class AbstractDeathHandler : public Lifetime, public IDeathHandler {
public:
    ~AbstractDeathHandler() override;
    Event<>& OnDead() override { return _onDead; }
    Event<IUnit*>& OnDeathFinished() override { return _onDeathFinished; }
    Event<>& OnRevive() override { return _onRevive; }
    void StopDeathRequest() override;
    void RequestDeath(std::string_view reason) override;
    /// Restores full health. Unless `immediately`, the unit flickers for a while and can't be hurt.
    void Revive(bool immediately) override;
    void Death(std::string_view reason) override;

protected:
    AbstractDeathHandler(IUnit* unit, SignalBus* signalBus);
    virtual void OnDeathComplete(std::string_view reason) = 0;  // ends with FireDeathCompleteEvent
    void FireDeathCompleteEvent() { _onDeathFinished(Unit.Get()); }
    ICoroutineContainer& FlickRoutine();

    Ref<IUnit> Unit;
    Owned<UnitDeathListener> _deathListener;  // waits for the skill that dealt the fatal blow

private:
    void ApplySkillAttributes();

    Event<> _onDead, _onRevive;
    Event<IUnit*> _onDeathFinished;
    SignalBus* _signalBus;
    ICoroutineContainer* _flickRoutine = nullptr;  // taken when first needed
};

}  // namespace game
