#pragma once
#include <memory>
#include <span>

#include "game/world/points/PointsOfInterest.h"
#include "game/world/points/PositionProviders.h"

namespace game {

class IUnit;

/// Leads to the nearest of a stage's enemies, until one of them has noticed the player: from then on they have marks of
/// their own.
class NearestEnemyMark {
public:
    static constexpr float Interval = 0.25f;  // s between two updates

    NearestEnemyMark(IPointsOfInterestStorage* storage, Vector3 offset);
    void Add();
    void Remove();
    void Update(const IUnit* player, std::span<IUnit* const> livingEnemies);

private:
    IPointsOfInterestStorage& _storage;
    std::shared_ptr<PointOfInterestDynamicPositionProvider> _place;
    MissionPointOfInterest _point;
};

}  // namespace game
