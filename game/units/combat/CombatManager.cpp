#include "game/units/combat/CombatManager.h"

#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/units/IUnit.h"
#include "game/units/UnitLayerUtility.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatMessagesReceiver.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/damage/DamageViewUtility.h"
#include "game/units/damage/IDamageSender.h"
#include "game/units/damage/handlers/CanTakeDamageHandler.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/reactions/IUnitReactionManager.h"
#include "game/units/skills/IActiveSkill.h"
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/skills/ISkillTaskManager.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(CombatManager, UnitComponent)
DESCRIBE_DERIVED(PlayerCombatManager, CombatManager)

CombatManager::CombatManager() = default;
CombatManager::~CombatManager() { ForgetHits(); }

// ---- lifetime

void CombatManager::Build(ICombatMessagesReceiver* messagesReceiver,
                          std::shared_ptr<IUnitReactionManager> reactionManager,
                          std::shared_ptr<IActiveSkillsManager> activeSkills,
                          std::shared_ptr<IPassiveSkillsManager> passiveSkills,
                          std::shared_ptr<ISkillTaskManager> taskManager, std::shared_ptr<IDamageHandler> chain,
                          std::shared_ptr<IDamageSender> senderChain, IGameEventTrackSystem* gameEventTrackSystem) {
    _messagesReceiver = messagesReceiver;
    _reactionManager = std::move(reactionManager);
    _activeSkills = std::move(activeSkills);
    _passiveSkills = std::move(passiveSkills);
    _skillTaskManager = std::move(taskManager);
    _gameEventTrackSystem = gameEventTrackSystem;
    _damageHandler = std::move(chain);
    _canTakeDamageHandler = _damageHandler == nullptr ? nullptr : _damageHandler->Get<CanTakeDamageHandler>();
    _damageSender = std::move(senderChain);
}

void CombatManager::Initialize() {
    if (_skillTaskManager != nullptr) _skillTaskManager->Initialize();
    if (_passiveSkills != nullptr) _passiveSkills->Initialize();
    if (_activeSkills != nullptr) _activeSkills->Initialize();
    _hitLayers = MaskOf(Layer::Unit);
}

void CombatManager::Clear() {
    InterruptAll();
    Reset();
}

void CombatManager::Reset() {
    if (_activeSkills != nullptr) _activeSkills->Reset();
    if (_passiveSkills != nullptr) _passiveSkills->Reset();
    ForgetHits();
}
void CombatManager::ForgetHits() {
    for (DamageObject* damage : _damageQueue) damage->Recycle();
    _damageQueue.clear();
}

void CombatManager::OnDestroyed() {
    if (_passiveSkills != nullptr) _passiveSkills->Reset();
    InterruptAll();
    ForgetHits();
}

// ---- incoming hits

void CombatManager::OnUpdate() {
    SettleDeath();
    TakeDamage();
    if (_passiveSkills != nullptr && Unit()->IsActive()) _passiveSkills->Tick(Clock::Delta());
}

void CombatManager::TakeDamage() {
    if (_damageQueue.empty()) return;
    DamageObject* damage = _damageQueue.front();
    _damageQueue.pop_front();
    if (_damageHandler != nullptr) {
        DamageHandlerArguments arguments;
        _damageHandler->HandleDamage(Unit(), *damage, arguments);
    }
    damage->Recycle();
}

// For a death that a reaction should have handled, but the reaction was interrupted or never started.
void CombatManager::SettleDeath() {
    const IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (!attributes.Has(UnitAttributesUtility::Dying) || attributes.Has(UnitAttributesUtility::Dead)) return;
    if (_reactionManager == nullptr || _reactionManager->HasActive() || !Unit()->IsActive()) return;
    Unit()->DeathHandler()->RequestDeath("");
}

bool CombatManager::CanTakeDamage(const DamageObject& damage) {
    return _canTakeDamageHandler != nullptr && _canTakeDamageHandler->CanHandleDamage(Unit(), damage);
}

bool CombatManager::CanInterrupt(int priority) {
    IActiveSkill* running = _activeSkills == nullptr ? nullptr : _activeSkills->RunningSkill();
    return running == nullptr || running->TryInterrupt(priority);
}

void CombatManager::StartReactions(std::span<const std::shared_ptr<UnitReactionData>> reactions) {
    _reactionManager->TryStart(reactions);
}

void CombatManager::InterruptAll() {
    if (_reactionManager != nullptr) _reactionManager->InterruptAll();
    if (_activeSkills != nullptr) _activeSkills->InterruptAll();
}

// ---- outgoing blows

void CombatManager::Send(DamageObject* damage, std::span<IUnit* const> units) {
    if (_damageSender == nullptr) return;
    DamageSenderArguments arguments{damage, {units.begin(), units.end()}};
    _damageSender->SendDamage(Unit(), arguments);
}

void CombatManager::SendDamage(const DamageObject& damage, std::span<IUnit* const> units) {
    DamageObject* sent = DamageObject::Instantiate(&damage);
    Send(sent, units);
    sent->Recycle();
}

std::span<IUnit* const> CombatManager::TrySendDamage(DamageObject* damage) {
    return TrySendDamage(damage, Unit()->Body()->Position());
}

std::span<IUnit* const> CombatManager::TrySendDamage(DamageObject* damage, Vector3 position) {
    damage->TemporaryData().Inflictor = Unit();
    const int found = UnitUtils::GetCollidersInDamageArea(Unit(), *damage, _hitLayers, _hitColliders, position);
    _cachedDamagedUnits.clear();
    if (_damageViewUtility == nullptr) _damageViewUtility = Object().Get<DamageViewUtility>();
    if (_damageViewUtility != nullptr) _damageViewUtility->SetAttack(damage);
    for (int i = 0; i < found; ++i) {
        auto* unit = _hitColliders[static_cast<std::size_t>(i)]->Object().Get<IUnit>();
        if (unit == nullptr || unit == Unit() || unit->CombatManager() == nullptr ||
            (damage->TemporaryData().SparesPassersBy && !UnitUtils::IsFoeOfHero(*unit)) ||
            !unit->CombatManager()->CanTakeDamage(*damage)) {
            continue;
        }
        _cachedDamagedUnits.push_back(unit);
    }
    if (_cachedDamagedUnits.empty()) {
        _messagesReceiver->BuildMessage(Unit(), Unit(), CombatMessageType::Miss, 0);
    } else {
        if (Unit()->IsPlayer()) _gameEventTrackSystem->PlayerAttacked("Melee");
        Send(damage, _cachedDamagedUnits);
    }
    return _cachedDamagedUnits;
}

}  // namespace game
