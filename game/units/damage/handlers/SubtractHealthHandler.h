#pragma once
#include <string>

#include "engine/base/Type.h"
#include "game/units/damage/UnitDamageHandlersConfig.h"
#include "game/units/damage/handlers/AbstractDamageHandler.h"

namespace game {

class ICombatMessagesReceiver;
class IGameEventTrackSystem;
struct ImpactEffectsSettings;
class SignalBus;

/// Takes the health, reports it, and ends the chain if the unit dies of the hit. If one of the hit's own reactions
/// decides on the death, it waits for that.
class SubtractHealthHandler final : public ConditionalDamageHandler {
public:
    /// What hurt a unit: for reports of its death, and for event tracking, which only covers some causes.
    struct Cause {
        std::string Reason, Source;
    };

    SubtractHealthHandler(SignalBus* gameSignalBus, IGameEventTrackSystem* gameEventTrackSystem,
                          ICombatMessagesReceiver* combatMessagesReceiver, const ImpactEffectsSettings* impactConfig)
        : _gameSignalBus(gameSignalBus),
          _gameEventTrackSystem(gameEventTrackSystem),
          _combatMessagesReceiver(combatMessagesReceiver),
          _impactConfig(impactConfig) {}
    std::string Name() const override { return "Subtract health"; }
    static Cause GetImpactedAnalytics(const DamageObject& damage);

private:
    bool CanStartNextHandler(IUnit* unit, DamageObject& damage, DamageHandlerArguments& args) override;
    bool IsPlayerDeadAfterSubtract(IUnit* unit, const DamageObject& damage);
    bool IsEnemyDeadAfterSubtract(IUnit* unit, const DamageObject& damage);
    void HurtEnemy(IUnit* unit, const DamageObject& damage);
    static void MarkEnemyDying(IUnit* unit, const DamageObject& damage);
    static bool HasReactionsWithDeathValidation(IUnit* unit, const DamageObject& damage);
    void Track(IUnit* unit, const DamageObject& damage, const Cause& cause);
    void TrySendCombatMessage(IUnit* sender, IUnit* receiver, int subtractedHealth);

    SignalBus* _gameSignalBus;
    IGameEventTrackSystem* _gameEventTrackSystem;
    ICombatMessagesReceiver* _combatMessagesReceiver;
    const ImpactEffectsSettings* _impactConfig;
};

struct SubtractHealthHandlerBuilder : AbstractDamageHandlerBuilder {
    std::shared_ptr<IDamageHandler> Build(IObjectResolver& resolver) const override;
    DESCRIBED(SubtractHealthHandlerBuilder)
};

}  // namespace game
