#pragma once
#include <memory>
#include <span>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class DamageObject;
class IActiveSkillsManager;
class ICombatMessagesReceiver;
class IDamageHandler;
class IDamageSender;
class IGameEventTrackSystem;
class IPassiveSkillsManager;
class ISkillTaskManager;
class IUnit;
class IUnitReactionManager;
class UnitReactionData;

/// How a unit deals and takes damage.
class ICombatManager {
public:
    virtual ~ICombatManager() = default;
    virtual IActiveSkillsManager* ActiveSkills() const = 0;
    virtual IPassiveSkillsManager* PassiveSkills() const = 0;
    virtual IUnitReactionManager* ReactionManager() const = 0;
    virtual ISkillTaskManager* SkillTaskManager() const = 0;
    virtual void Build(ICombatMessagesReceiver* messagesReceiver, std::shared_ptr<IUnitReactionManager> reactionManager,
                       std::shared_ptr<IActiveSkillsManager> activeSkills,
                       std::shared_ptr<IPassiveSkillsManager> passiveSkills,
                       std::shared_ptr<ISkillTaskManager> taskManager, std::shared_ptr<IDamageHandler> chain,
                       std::shared_ptr<IDamageSender> senderChain, IGameEventTrackSystem* gameEventTrackSystem) = 0;
    virtual void Initialize() = 0;
    virtual void TakeHit(DamageObject* damage) = 0;  // and then returns it to the pool
    virtual void SendDamage(const DamageObject& damage, std::span<IUnit* const> units) = 0;
    /// Strikes everyone inside the damage's box and returns those who were hit, valid until the next blow. The caller
    /// keeps the damage.
    virtual std::span<IUnit* const> TrySendDamage(DamageObject* damage) = 0;
    virtual std::span<IUnit* const> TrySendDamage(DamageObject* damage, Vector3 position) = 0;
    virtual bool CanInterrupt(int priority) = 0;
    virtual void StartReactions(std::span<const std::shared_ptr<UnitReactionData>> reactions) = 0;
    virtual void InterruptAll() = 0;
    virtual bool CanTakeDamage(const DamageObject& damage) = 0;
    virtual void Clear() = 0;
};

}  // namespace game
