#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"

namespace game {
using namespace engine;

class GenericUnitWorldSpritePointOfInterest;
class IPointsOfInterestStorage;
class IUnit;

/// Reports whether an NPC is following somebody.
class NpcHireStateWrapper : public Lifetime {
public:
    explicit NpcHireStateWrapper(IUnit* unit);
    Event<bool>& OnHiredStateChanged() { return _onHiredStateChanged; }
    bool HasLeader() const { return _hasLeader; }
    void SetHasLeader(bool hasLeader);

private:
    Event<bool> _onHiredStateChanged;
    bool _hasLeader = false;
    Subscription _leaderChanges;
};

/// A person in the street who can be hired, with a heart above the head and a mark on the map.
class NightButterfly : public Lifetime {
public:
    NightButterfly(IUnit* unit, IPointsOfInterestStorage* pointsOfInterestStorage);
    ~NightButterfly();

    Event<bool>& OnChangeHireState() { return _onChangeHireState; }
    bool IsHired() const { return _isHired; }
    const Ref<IUnit>& Unit() const { return _unit; }  // empty if it disappeared with its scene

private:
    void OnHiredStateChanged(bool isHired);

    IPointsOfInterestStorage* _pointsOfInterestStorage;
    NpcHireStateWrapper _hireStateWrapper;
    std::shared_ptr<GenericUnitWorldSpritePointOfInterest> _pointOfInterest;
    Event<bool> _onChangeHireState;
    bool _isHired = false;
    Ref<IUnit> _unit;
};

}  // namespace game
