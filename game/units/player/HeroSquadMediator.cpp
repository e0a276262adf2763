#include "game/units/player/HeroSquadMediator.h"

#include "game/common/Binding.h"
#include "game/common/signals/ISignalObservable.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/IHeroesSquadService.h"
#include "game/units/IUnit.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/state/IUnitState.h"

namespace game {

BINDING(HeroSquadMediator) { builder.BindInterfacesTo<HeroSquadMediator>(); }

void HeroSquadMediator::Initialize() {
    _subscriptions.Add(_unitFactory->OnSpawnPlayer().Subscribe({this, &HeroSquadMediator::FollowUnit}));
    _subscriptions.Add(_unitFactory->OnReturnUnit().Subscribe({this, &HeroSquadMediator::LeaveUnit}));
    FollowUnit(_unitFactory->Player());
    _subscriptions.Add(_gameSignalBus->Listen<UnitDeathSignal>({this, &HeroSquadMediator::OnUnitDeath}));
    _subscriptions.Add(
        _gameSignalBus->Listen<CharacterObtainedSignal>({this, &HeroSquadMediator::OnCharacterObtained}));
}
void HeroSquadMediator::Dispose() {
    _subscriptions.Clear();
    _unitListeners.Clear();
}

void HeroSquadMediator::FollowUnit(IUnit* unit) {
    if (unit == nullptr) return;
    _unitListeners.Clear();
    _currentUnit = unit;
    _unitListeners.Add(unit->State()->Health().Subscribe({this, [this](const int&) { CopyHealth(); }}));
}
/// The unit regains full health in the pool, which mustn't be copied to the hero who is played by then.
void HeroSquadMediator::LeaveUnit(IUnit* unit) {
    if (_currentUnit != unit) return;
    _unitListeners.Clear();
    _currentUnit = nullptr;
}
void HeroSquadMediator::CopyHealth() {
    if (_currentUnit) _heroesSquadService->SetSelectedMemberHealth(_currentUnit->State()->HealthNormalized());
}

void HeroSquadMediator::OnUnitDeath(const UnitDeathSignal& signal) {
    if (signal.Unit != nullptr && signal.Unit->IsPlayer()) {
        _heroesSquadService->SetSelectedMemberHealth(signal.Unit->State()->HealthNormalized());
    }
}
void HeroSquadMediator::OnCharacterObtained(const CharacterObtainedSignal& signal) {
    if (signal.CharacterLevel > 0) _heroesSquadService->TryAddMember(signal.CharacterId);
}

}  // namespace game
