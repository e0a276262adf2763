/*
 * Looks up a mission's points by id in a set that it refers to but doesn't own.
 */
#include "game/activities/missions/configurations/MissionPointProvider.h"

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"

namespace game {

MissionPointProvider::MissionPointProvider(const MissionPositionsSetConfig* points)
    : _points(AssertUtils::NotNull(points, "points")) {}

const MissionPointConfig& MissionPointProvider::Get(const MissionPointId& id) const {
    // Callers get a reference and needn't check for null, since a missing id throws.
    if (const MissionPointConfig* point = _points.Find(id)) return *point;
    throw Error("Not found mission point with id " + id.Text());
}

}  // namespace game
