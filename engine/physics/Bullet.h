#pragma once
// Only for the sources of this folder: the one place that includes the library's headers.
#include <btBulletDynamicsCommon.h>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

inline btVector3 ToBullet(Vector3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
inline Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromBullet(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }
inline btTransform PoseOf(Vector3 position, Quaternion rotation) {
    return btTransform(ToBullet(rotation), ToBullet(position));
}

}  // namespace engine
