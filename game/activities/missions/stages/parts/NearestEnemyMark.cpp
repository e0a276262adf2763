#include "game/activities/missions/stages/parts/NearestEnemyMark.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/world/points/IPointOfInterest.h"

namespace game {

NearestEnemyMark::NearestEnemyMark(IPointsOfInterestStorage* storage, Vector3 offset)
    : _storage(*storage),
      _place(std::make_shared<PointOfInterestDynamicPositionProvider>(Vector3{0}, offset)),
      _point(_place, IndicatorType::ReachPoint, MapIconType::ReachPoint, false, true) {}

void NearestEnemyMark::Show(Lifetime& stage, std::function<void()> update) {
    _storage.Add(&_point);
    _updates = Repeat(std::move(update));
    _updates.Start(stage);
}
void NearestEnemyMark::Remove() {
    _updates.Stop();
    _storage.Remove(&_point);
}
Routine NearestEnemyMark::Repeat(std::function<void()> update) {
    for (;; co_await Seconds{0.25f}) update();
}

void NearestEnemyMark::Update(const IUnit* player, std::span<IUnit* const> livingEnemies) {
    const auto hasNoticed = [player](IUnit* enemy) {
        UnitAgentSensorStorage* sensors = UnitAgentSensorStorage::Of(enemy);
        const auto* sight = sensors == nullptr ? nullptr : sensors->Get<EnemySensor>();
        return sight != nullptr && sight->Enemy() == player;
    };
    const bool isVisible = !livingEnemies.empty() && std::ranges::none_of(livingEnemies, hasNoticed);
    if (isVisible) {
        const auto distance = [from = player->Body()->Position()](const IUnit* enemy) {
            return SquaredLength(enemy->Body()->Position() - from);
        };
        _place->SetPosition((*std::ranges::min_element(livingEnemies, {}, distance))->Body()->Position());
    }
    if (isVisible != _point.IsVisible()) _point.SetIsVisible(isVisible);
}

}  // namespace game
