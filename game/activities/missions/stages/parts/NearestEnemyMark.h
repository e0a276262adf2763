#pragma once
#include <functional>
#include <memory>
#include <span>

#include "engine/loop/Routine.h"
#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {

class IUnit;

/// Leads to the nearest of a stage's enemies, until one of them has noticed the player: from then on they have marks of
/// their own.
class NearestEnemyMark {
public:
    NearestEnemyMark(IPointsOfInterestStorage* storage, Vector3 offset);
    /// Calls `update` four times a second until the mark is removed. The stage does so itself when something changes.
    void Show(Lifetime& stage, std::function<void()> update);
    void Remove();
    void Update(const IUnit* player, std::span<IUnit* const> livingEnemies);

private:
    static Routine Repeat(std::function<void()> update);

    IPointsOfInterestStorage& _storage;
    std::shared_ptr<PointOfInterestDynamicPositionProvider> _place;
    MissionPointOfInterest _point;
    Routine _updates;
};

}  // namespace game
