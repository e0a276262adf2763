#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {
class Mesh;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

enum class SearchDirection;
struct MeshScanVolumeConfig;

/// The volume between two ellipses as a closed mesh, with z forward. To test points, place a copy of it.
struct MeshScanVolumeExtensions {
    static Mesh GetSearchVolumeMesh(const MeshScanVolumeConfig& config);
    static void RotateMeshVertex(Mesh& mesh, Quaternion rotation, Vector3 position);
    static bool IsPointInVolume(const Mesh& mesh, Vector3 point);
    static Vector3 DetDirection(const Transform& transform, SearchDirection direction);
};

}  // namespace game
