#pragma once
#include <string>

#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/death/UnitDeathListener.h"

namespace game {

class ICoroutineContainer;
class SignalBus;

/// Brings a unit that is marked as dying to its death, and back. What is seen of a death is the kind's own affair.
class AbstractDeathHandler : public Lifetime, public IDeathHandler {
public:
    ~AbstractDeathHandler() override;
    Event<>& OnDead() override { return _onDead; }
    Event<IUnit*>& OnDeathFinished() override { return _onDeathFinished; }
    Event<>& OnRevive() override { return _onRevive; }
    void StopDeathRequest() override;
    void RequestDeath(std::string_view reason) override;
    /// Whole and fresh. Not immediately: it flickers for a while, and nothing can hurt it.
    void Revive(bool immediately) override;
    void Death(std::string_view reason) override;

protected:
    AbstractDeathHandler(IUnit* unit, SignalBus* signalBus);
    virtual void OnDeathComplete(std::string_view reason) = 0;  // ends with FireDeathCompleteEvent
    void FireDeathCompleteEvent() { _onDeathFinished(Unit.Get()); }
    ICoroutineContainer& FlickRoutine();

    Ref<IUnit> Unit;
    Owned<UnitDeathListener> _deathListener;  // a death that waits for the skill that dealt it

private:
    void ApplySkillAttributes();

    Event<> _onDead, _onRevive;
    Event<IUnit*> _onDeathFinished;
    SignalBus* _signalBus;
    ICoroutineContainer* _flickRoutine = nullptr;  // taken on first need
};

}  // namespace game
