#pragma once
#include <array>
#include <cstdint>
#include <deque>
#include <vector>

#include "game/units/UnitComponent.h"
#include "game/units/combat/ICombatManager.h"

namespace engine {
class Collider;
}

namespace game {

class DamageViewUtility;

/// Handles the blows that a unit takes and deals. Hits wait in a queue, and only one is handled per frame, so a burst
/// never costs more.
class CombatManager : public UnitComponent, public ICombatManager {
public:
    static constexpr bool Injected = false;  // the unit factory passes everything

    CombatManager();
    ~CombatManager() override;

    IActiveSkillsManager* ActiveSkills() const override { return _activeSkills.get(); }
    IPassiveSkillsManager* PassiveSkills() const override { return _passiveSkills.get(); }
    IUnitReactionManager* ReactionManager() const override { return _reactionManager.get(); }
    ISkillTaskManager* SkillTaskManager() const override { return _skillTaskManager.get(); }
    std::uint32_t HitLayers() const { return _hitLayers; }

    void Build(ICombatMessagesReceiver* messagesReceiver, std::shared_ptr<IUnitReactionManager> reactionManager,
               std::shared_ptr<IActiveSkillsManager> activeSkills, std::shared_ptr<IPassiveSkillsManager> passiveSkills,
               std::shared_ptr<ISkillTaskManager> taskManager, std::shared_ptr<IDamageHandler> chain,
               std::shared_ptr<IDamageSender> senderChain, IGameEventTrackSystem* gameEventTrackSystem) override;
    void Initialize() override;
    void TakeHit(DamageObject* damage) override { _damageQueue.push_back(damage); }
    void SendDamage(const DamageObject& damage, std::span<IUnit* const> units) override;
    std::span<IUnit* const> TrySendDamage(DamageObject* damage) override;
    std::span<IUnit* const> TrySendDamage(DamageObject* damage, Vector3 position) override;
    bool CanInterrupt(int priority) override;
    void StartReactions(std::span<const std::shared_ptr<UnitReactionData>> reactions) override;
    void InterruptAll() override;
    bool CanTakeDamage(const DamageObject& damage) override;
    void Clear() override;

protected:
    virtual void Reset();
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    void ForgetHits();
    void TakeDamage();
    void SettleDeath();
    void Send(DamageObject* damage, std::span<IUnit* const> units);

    ICombatMessagesReceiver* _messagesReceiver = nullptr;
    IGameEventTrackSystem* _gameEventTrackSystem = nullptr;
    std::shared_ptr<ISkillTaskManager> _skillTaskManager;
    std::shared_ptr<IActiveSkillsManager> _activeSkills;
    std::shared_ptr<IPassiveSkillsManager> _passiveSkills;
    std::shared_ptr<IUnitReactionManager> _reactionManager;
    std::shared_ptr<IDamageHandler> _damageHandler;  // the first one of the chain that all units share
    std::shared_ptr<IDamageSender> _damageSender;    // shared by all units of its kind
    IDamageHandler* _canTakeDamageHandler = nullptr;
    std::uint32_t _hitLayers = 0;
    Ref<DamageViewUtility> _damageViewUtility;
    std::deque<DamageObject*> _damageQueue;
    std::array<Collider*, 6> _hitColliders{};
    std::vector<IUnit*> _cachedDamagedUnits;

    DESCRIBED(CombatManager)
};

class PlayerCombatManager : public CombatManager {
    DESCRIBED(PlayerCombatManager)
};

}  // namespace game
