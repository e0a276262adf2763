#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/world/points/IPointOfInterest.h"

namespace game {
using namespace engine;

class PointOfInterestStaticPositionProvider : public IPointOfInterestPositionProvider {
public:
    explicit PointOfInterestStaticPositionProvider(Vector3 position) : _position(position) {}
    Vector3 Position() const override { return _position; }
    bool IsDynamic() const override { return false; }

private:
    Vector3 _position;
};

/// Puts a point at the position it was last given.
class PointOfInterestDynamicPositionProvider : public IPointOfInterestPositionProvider {
public:
    PointOfInterestDynamicPositionProvider(Vector3 position, Vector3 offset)
        : _position(position + offset), _offset(offset) {}
    Vector3 Position() const override { return _position; }
    void SetPosition(Vector3 position) { _position = position + _offset; }
    bool IsDynamic() const override { return true; }

private:
    Vector3 _position;
    Vector3 _offset;
};

/// Follows a scene node. If the node is unloaded with its scene, keeps its last position until the point is removed
/// too.
class PointOfInterestTransformPositionProvider : public IPointOfInterestPositionProvider {
public:
    PointOfInterestTransformPositionProvider(Transform* transform, Vector3 offset)
        : _transform(transform), _offset(offset) {}
    Vector3 Position() const override {
        if (_transform) _position = _transform->Position() + _offset;
        return _position;
    }
    bool IsDynamic() const override { return true; }

private:
    Ref<Transform> _transform;
    Vector3 _offset;
    mutable Vector3 _position{0};
};

/// Returns the place closest to the anchor. The list may change at any time.
class PointOfInterestClosestPositionProvider : public IPointOfInterestPositionProvider {
public:
    PointOfInterestClosestPositionProvider(Vector3 indicatorOffset, Transform* anchorTransform,
                                           const std::vector<SceneObject*>& points)
        : _indicatorOffset(indicatorOffset), _anchorTransform(anchorTransform), _points(points) {}
    Vector3 Position() const override;
    bool IsDynamic() const override { return true; }

private:
    Vector3 _indicatorOffset;
    Ref<Transform> _anchorTransform;
    const std::vector<SceneObject*>& _points;
};

}  // namespace game
