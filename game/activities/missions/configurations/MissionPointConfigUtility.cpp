/*
 * Builds mission points from a transform or a bare position; only position and rotation are set,
 * and other fields keep their defaults.
 */
#include "game/activities/missions/configurations/MissionPointConfigUtility.h"

#include "engine/scene/Transform.h"

namespace game {

MissionPointConfig MissionPointConfigUtility::Convert(const Transform& transform) {
    MissionPointConfig point;
    point.position = transform.Position();
    // Mission points store Euler angles, so the transform's rotation is converted.
    point.rotation = ToEuler(transform.Rotation());
    return point;
}

MissionPointConfig MissionPointConfigUtility::ToMissionPoint(Vector3 position) {
    MissionPointConfig point;
    point.position = position;
    point.rotation = {0, 0, 1};
    return point;
}

}  // namespace game
