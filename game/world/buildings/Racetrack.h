#pragma once
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/render/ShapeModel.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Defines a road above the ground; it runs smoothly through the points of its line.
struct RacetrackPlan {
    std::vector<Vector3> Line;  // m, the centre of its surface
    bool IsClosed = false;      // a circuit: it ends where it starts
    float Width = 12;           // m
    float WallHeight = 0.9f;    // m, along both edges; 0: none, so cars can fall off
    float PillarEvery = 0;      // m; 0: no pillars
    float PillarFoot = 0;       // height of their lower ends
    Color Road{0.33f, 0.34f, 0.36f, 1}, Wall{0.93f, 0.92f, 0.88f, 1}, OtherWall{0.84f, 0.2f, 0.16f, 1};
    DESCRIBED(RacetrackPlan)
};

struct RacetrackParts {
    ShapeModel Model;
    std::vector<Vector3> Points;  // of the collision mesh
    std::vector<std::uint32_t> Triangles;
};
RacetrackParts BuildRacetrack(const RacetrackPlan& plan);

/// Creates the shapes for the ShapeRenderer on its object, and the ground for its MeshCollider.
class Racetrack : public Component {
public:
    RacetrackPlan Plan;

protected:
    void OnCreated() override;

private:
    ShapeModel _model;

    DESCRIBED(Racetrack)
};

}  // namespace game
