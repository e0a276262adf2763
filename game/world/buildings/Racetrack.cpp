/*
 * Turns the line of a plan into a raised road: shapes to draw and a mesh to collide with. Smooth
 * makes a dense centre line, and Builder walks along it piece by piece, adding surface, slab,
 * barriers, dashes and pillars. The distance covered so far carries over from piece to piece,
 * which keeps stripes, dashes and pillars in rhythm. The component then hands the results to the
 * renderer and collider on its object, if present.
 */
#include "game/world/buildings/Racetrack.h"

#include <cmath>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/VertexPath.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(RacetrackPlan, Line, IsClosed, Width, WallHeight, PillarEvery, PillarFoot, Road, Wall, OtherWall)
DESCRIBE(Racetrack, Plan)

namespace {

constexpr float Thickness = 0.7f;      // m, of the slab
constexpr float WallThickness = 0.4f;  // m
constexpr Color Concrete{0.62f, 0.6f, 0.56f, 1};
constexpr Color Marking{0.91f, 0.89f, 0.83f, 1};

std::vector<Vector3> Smooth(const RacetrackPlan& plan) {
    const auto count = static_cast<int>(plan.Line.size());
    if (count < 2) throw InvalidOperationError("A racetrack needs two places");
    const auto at = [&plan, count](int index) {
        // Neighbours are asked for from -1 to count + 1. A circuit wraps round, so -1 is its last
        // point; an open line repeats its end points, so it starts and ends heading along its
        // outer stretches.
        if (plan.IsClosed) return plan.Line[static_cast<std::size_t>((index + count) % count)];
        return plan.Line[static_cast<std::size_t>(std::clamp(index, 0, count - 1))];
    };
    BezierPath path{{at(0)}};
    for (int i = 0; i < (plan.IsClosed ? count : count - 1); ++i) {
        const Vector3 from = at(i), to = at(i + 1);
        // The curve passes each point parallel to the line between its two neighbours. Handles of
        // a third keep straight stretches even: from 0 to 9 m they lie at 3 and 6.
        const float third = Distance(from, to) / 3;
        path.Points.push_back(from + Normalized(to - at(i - 1)) * third);
        path.Points.push_back(to - Normalized(at(i + 2) - from) * third);
        path.Points.push_back(to);
    }
    return VertexPath(path, 3, 1.5f, 0.5f).Vertices();
}

class Builder {
public:
    explicit Builder(const RacetrackPlan& plan) : _plan(plan), _middle(Smooth(plan)) {}

    RacetrackParts Build() {
        const std::size_t count = _middle.size();
        // All sides must exist before the loop below, as a piece uses the edges at both its ends.
        for (std::size_t i = 0; i < count; ++i) _sides.push_back(SideAt(i));
        Patch road;
        road.Main = _plan.Road;
        float way = 0, lastPillar = 0;
        for (std::size_t i = 0; i + 1 < count; ++i) {
            Surface(road, i);
            Slab(i);
            if (_plan.WallHeight > 0) {
                // The colour changes about every 3 m: a piece starting at 4 m has number 1 and one
                // at 7 m number 2.
                Wall(i, 1, static_cast<int>(way / 3));
                Wall(i, -1, static_cast<int>(way / 3));
            }
            const float length = Distance(_middle[i], _middle[i + 1]);
            // Starts at the next multiple of 8 m: a piece from 13 m to 25 m has dashes 3 and 11 m
            // along. One exactly at the end is left to the next piece.
            for (float along = std::ceil(way / DashEvery) * DashEvery - way; along < length; along += DashEvery) {
                Dash(_middle[i] + Direction(i) * along, Direction(i));
            }
            way += length;
            // Pillars stand only at ends of pieces, so their distance is PillarEvery or somewhat
            // more.
            if (_plan.PillarEvery > 0 && way - lastPillar >= _plan.PillarEvery) {
                Pillar(_middle[i + 1]);
                lastPillar = way;
            }
        }
        _result.Model.Patches.push_back(std::move(road));
        return std::move(_result);
    }

private:
    static constexpr float DashEvery = 8;  // m

    Vector3 Direction(std::size_t piece) const { return Normalized(_middle[piece + 1] - _middle[piece]); }
    /// Points to the right; half the road's width.
    Vector3 SideAt(std::size_t i) const {
        const std::size_t last = _middle.size() - 1;
        // Inner points average the directions of both pieces, so neighbouring pieces share an
        // edge. A circuit does the same across its seam. The result is always level, so the road
        // never banks.
        Vector3 ahead = i < last ? Direction(i) : Direction(last - 1);
        if (i > 0 && i < last) ahead += Direction(i - 1);
        if (_plan.IsClosed && (i == 0 || i == last)) ahead = Direction(0) + Direction(last - 1);
        return Normalized(Cross({0, 1, 0}, ahead)) * (_plan.Width / 2);
    }
    Vector3 Edge(std::size_t i, float side) const { return _middle[i] + _sides[i] * side; }

    void Touch(Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
        const auto first = static_cast<std::uint32_t>(_result.Points.size());
        for (Vector3 corner : {a, b, c, d}) _result.Points.push_back(corner);
        // Wound the opposite way from the triangles Surface draws for the same corners.
        for (std::uint32_t corner : {0, 2, 1, 0, 3, 2}) _result.Triangles.push_back(first + corner);
    }
    void Surface(Patch& road, std::size_t i) {
        const Vector3 corners[] = {Edge(i, 1), Edge(i + 1, 1), Edge(i + 1, -1), Edge(i, -1)};
        const auto first = static_cast<std::uint32_t>(road.Points.size());
        for (Vector3 corner : corners) road.Points.push_back(corner);
        for (std::uint32_t corner : {0, 1, 2, 0, 2, 3}) road.Triangles.push_back(first + corner);
        Touch(corners[0], corners[1], corners[2], corners[3]);
    }

    Shape& Put(Vector3 middle, Vector3 ahead, Vector3 size, Color tone) {
        Shape& shape = _result.Model.Shapes.emplace_back(Shape::Box(middle, size, tone));
        shape.Rotation = LookRotation(ahead);
        return shape;
    }
    void Slab(std::size_t i) {
        const Vector3 middle = (_middle[i] + _middle[i + 1]) / 2.0f;
        // Measured along the longer edge, the outer one in a bend, so that the slabs leave no gaps
        // there.
        const float length = std::max(Distance(Edge(i, 1), Edge(i + 1, 1)), Distance(Edge(i, -1), Edge(i + 1, -1)));
        Put(middle - Vector3{0, Thickness / 2 + 0.03f, 0}, Direction(i), {_plan.Width, Thickness, length + 0.1f},
            Concrete);
    }
    void Wall(std::size_t i, float side, int number) {
        const Vector3 up{0, _plan.WallHeight, 0};
        const Vector3 from = Edge(i, side), to = Edge(i + 1, side);
        const Vector3 out = Normalized(_sides[i]) * (WallThickness * side);
        // The barrier's side facing the road, and its top.
        if (side > 0) {
            // The corner order is mirrored between the two sides, so that both inner faces point
            // at the road.
            Touch(from + up, to + up, to, from);
            Touch(from + out + up, to + out + up, to + up, from + up);
        } else {
            Touch(from, to, to + up, from + up);
            Touch(from + up, to + up, to + out + up, from + out + up);
        }
        const Vector3 middle = (from + to + out + up) / 2.0f;
        const Color tone = number % 2 == 0 ? _plan.Wall : _plan.OtherWall;
        Put(middle, to - from, {WallThickness, _plan.WallHeight, Distance(from, to) + 0.05f}, tone);
    }
    void Dash(Vector3 place, Vector3 ahead) {
        // Qualified because the method Surface hides the enum inside this class.
        Put(place + Vector3{0, 0.005f, 0}, ahead, {0.16f, 0.02f, 3}, Marking).Look = engine::Surface::Road;
    }
    void Pillar(Vector3 top) {
        // A road at 6.7 m over a foot at 0 gives a pillar of 6 m; where the slab reaches down to
        // the foot, there is none.
        const float height = top.y - Thickness - _plan.PillarFoot;
        if (height <= 0) return;
        Shape& pillar = Put({top.x, _plan.PillarFoot + height / 2, top.z}, {0, 0, 1}, {2.2f, height, 2.2f}, Concrete);
        pillar.Form = Solid::Cylinder;
    }

    const RacetrackPlan& _plan;
    const std::vector<Vector3> _middle;
    std::vector<Vector3> _sides;
    RacetrackParts _result;
};

}  // namespace

RacetrackParts BuildRacetrack(const RacetrackPlan& plan) { return Builder(plan).Build(); }

void Racetrack::OnCreated() {
    RacetrackParts parts = BuildRacetrack(Plan);
    // Moved into the member first, because the renderer is given its address.
    _model = std::move(parts.Model);
    if (auto* renderer = Object().Get<ShapeRenderer>()) renderer->SetModel(&_model);
    if (auto* ground = Object().Get<MeshCollider>())
        ground->SetMesh(std::move(parts.Points), std::move(parts.Triangles));
}

}  // namespace game
