#include "engine/physics/StaticGeometry.h"

#include <BulletCollision/CollisionShapes/btShapeHull.h>

#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

void AddHull(const btConvexShape& shape, const btTransform& pose, StaticSurface& surface) {
    btShapeHull hull(&shape);
    hull.buildHull(shape.getMargin());
    btVector3 middle(0, 0, 0);
    for (int i = 0; i < hull.numVertices(); ++i) {
        const btVector3 point = pose * hull.getVertexPointer()[i];
        surface.Points.push_back(FromBullet(point));
        middle += point / static_cast<float>(hull.numVertices());
    }
    for (int i = 0; i + 2 < hull.numIndices(); i += 3) {
        std::uint32_t corner[3] = {hull.getIndexPointer()[i], hull.getIndexPointer()[i + 1],
                                   hull.getIndexPointer()[i + 2]};
        const btVector3 a = ToBullet(surface.Points[corner[0]]);
        const btVector3 normal =
            (ToBullet(surface.Points[corner[1]]) - a).cross(ToBullet(surface.Points[corner[2]]) - a);
        if (normal.dot(a - middle) < 0) std::swap(corner[1], corner[2]);
        surface.Triangles.insert(surface.Triangles.end(), corner, corner + 3);
    }
}

void AddMesh(const btConcaveShape& shape, const btTransform& pose, StaticSurface& surface) {
    struct Corners final : btTriangleCallback {
        void processTriangle(btVector3* corners, int, int) override {
            for (int i = 0; i < 3; ++i) {
                Surface->Triangles.push_back(static_cast<std::uint32_t>(Surface->Points.size()));
                Surface->Points.push_back(FromBullet(*Pose * corners[i]));
            }
        }
        const btTransform* Pose = nullptr;
        StaticSurface* Surface = nullptr;
    } corners;
    corners.Pose = &pose;
    corners.Surface = &surface;
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    shape.processAllTriangles(&corners, low, high);
}

}  // namespace

void VisitStaticGeometry(std::uint32_t layerMask, const std::function<void(const StaticSurface&)>& visit) {
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Sync();
    const btCollisionObjectArray& objects = world.Simulation().getCollisionObjectArray();
    for (int i = 0; i < objects.size(); ++i) {
        if (objects[i]->getUserIndex() != KindCollider) continue;
        const auto& part = *static_cast<const ColliderPart*>(objects[i]->getUserPointer());
        if (part.IsTrigger || part.IsCharacter || (layerMask >> part.Layer & 1) == 0) continue;
        StaticSurface surface;
        surface.From = part.Owner;
        surface.IsConvex = part.Shape->isConvex();
        if (surface.IsConvex)
            AddHull(static_cast<const btConvexShape&>(*part.Shape), part.Pose(), surface);
        else
            AddMesh(static_cast<const btConcaveShape&>(*part.Shape), part.Pose(), surface);
        visit(surface);
    }
}

}  // namespace engine
