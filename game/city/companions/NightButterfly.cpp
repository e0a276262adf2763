/*
 * Turns a unit into a person who can be hired and keeps the marker and the hire state in step with
 * the unit's leader. The leader sensor drives two independent paths. One recomputes whether the
 * heart is visible, together with confidence, vehicle and death. The other goes through
 * NpcHireStateWrapper, which drops repeated states, to NightButterfly, which switches the aim
 * attribute and then tells its own listeners.
 */
#include "game/city/companions/NightButterfly.h"

#include <array>

#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/shooting/aim/IAimTarget.h"
#include "game/units/state/IUnitState.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {
namespace {

// The storage is dereferenced at once, so the unit must already carry its sensors when a
// NightButterfly is made for it.
template <class Sensor> Sensor* SenseOf(const IUnit* unit) { return UnitAgentSensorStorage::Of(unit)->Get<Sensor>(); }

/// Shows a heart above an NPC as long as he can be hired.
class NightButterflySpriteResolver final : public Implements<IUnitSpriteTypeResolver> {
public:
    explicit NightButterflySpriteResolver(IUnit* unit)
        : _leaderSensor(SenseOf<LeaderSensor>(unit)), _confidenceSensor(SenseOf<ConfidenceSensor>(unit)), _unit(unit) {
        static const std::array Attributes{UnitAttributesUtility::InVehicle, UnitAttributesUtility::Dead};
        unit->State()->Attributes()->SubscribeToAnyChange(
            Attributes, {this, [this](bool, IUnit*) { UpdateVisibility(); }}, _disposableBag);
        _disposableBag.Add(
            _leaderSensor->OnChangeLeader().Subscribe({this, [this](IUnit*, IUnit*) { UpdateVisibility(); }}));
        _disposableBag.Add(
            _confidenceSensor->OnConfidenceChanged().Subscribe({this, [this](bool) { UpdateVisibility(); }}));
        // Replaces the default of true with the unit's real state, without waiting for the first
        // change.
        UpdateVisibility();
    }
    Event<bool, UnitSpriteType>& OnUpdateSpriteType() override { return _onUpdateSpriteType; }
    UnitSpriteType CurrentSpriteType() const override { return UnitSpriteType::Heart; }
    bool IsVisible() const override { return _isVisible; }
    void Dispose() override { _disposableBag.Clear(); }

private:
    void UpdateVisibility() {
        _isVisible = !_leaderSensor->HasLeader() && _confidenceSensor->HasConfidence() &&
                     !_unit->State()->InVehicle() && !_unit->State()->IsDead();
        // Raised after each recomputation, even when the result is the same: a hired NPC who gets
        // into a car reports false a second time.
        _onUpdateSpriteType(_isVisible, CurrentSpriteType());
    }

    LeaderSensor* _leaderSensor;
    ConfidenceSensor* _confidenceSensor;
    IUnit* _unit;
    Subscriptions _disposableBag;
    Event<bool, UnitSpriteType> _onUpdateSpriteType;
    bool _isVisible = true;
};

}  // namespace

// The present state is read before subscribing, so that the first change is compared with the real
// state.
NpcHireStateWrapper::NpcHireStateWrapper(IUnit* unit) : _hasLeader(SenseOf<LeaderSensor>(unit)->HasLeader()) {
    _leaderChanges = SenseOf<LeaderSensor>(unit)->OnChangeLeader().Subscribe(
        {this, [this](IUnit*, IUnit* leader) { SetHasLeader(leader != nullptr); }});
}
void NpcHireStateWrapper::SetHasLeader(bool hasLeader) {
    // A switch from one leader straight to another is true both times and stops here, so listeners
    // hear only of gaining or losing a leader.
    if (hasLeader == _hasLeader) return;
    _hasLeader = hasLeader;
    _onHiredStateChanged(hasLeader);
}

NightButterfly::NightButterfly(IUnit* unit, IPointsOfInterestStorage* pointsOfInterestStorage)
    : _pointsOfInterestStorage(pointsOfInterestStorage), _hireStateWrapper(unit), _unit(unit) {
    constexpr Vector3 AboveHead{0, 2.5f, 0};
    _pointOfInterest = std::make_shared<GenericUnitWorldSpritePointOfInterest>(
        std::make_shared<PointOfInterestTransformPositionProvider>(unit->AimTarget()->Transform(), AboveHead),
        GenericUnitWorldSpritePointOfInterestConfig{MakeShared<NightButterflySpriteResolver>(unit),
                                                    IndicatorType::OffScreen, MapIconType::NightButterfly});
    // The storage gets a bare pointer, while this object keeps the shared one; hence the
    // destructor has to take it out again.
    _pointsOfInterestStorage->Add(_pointOfInterest.get());
    _hireStateWrapper.OnHiredStateChanged().Add({this, &NightButterfly::OnHiredStateChanged});
}
// Members are destroyed after this body, so the point still exists while it is being removed.
NightButterfly::~NightButterfly() { _pointsOfInterestStorage->Remove(_pointOfInterest.get()); }

void NightButterfly::OnHiredStateChanged(bool isHired) {
    // Stored before the event below, so that a listener asking IsHired() gets the new answer.
    _isHired = isHired;
    // A player doesn't mean to hit the companion he has paid for: his blows and his aim go to others.
    IUnitAttributesState* attributes = _unit->State()->Attributes();
    if (isHired) {
        attributes->TryApply(UnitAttributesUtility::IgnoreAimTarget);
    } else {
        attributes->TryRemove(UnitAttributesUtility::IgnoreAimTarget);
    }
    _onChangeHireState(isHired);
}

}  // namespace game
