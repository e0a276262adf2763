/*
 * Builds the ground of the city twice over: as coloured patches and shapes to draw, grouped in
 * named pieces, and as one list of points and triangles for the simulation. Ground::Of runs a
 * Builder once, which lays the road rectangle, the surroundings, the blocks, the hills and then
 * the stretches of road. Steps that draw open a piece first, and what they draw goes to the piece
 * opened last. Only the road, the kerbs, the block tops and the hills reach the simulation; lawns,
 * paths and markings are drawn a few millimetres above them. The functions at the end work out
 * hills, greens and park paths without a Builder.
 */
#include "tools/city/Ground.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace city {
namespace {

constexpr Color Asphalt{0.329f, 0.337f, 0.357f, 1}, Marking{0.914f, 0.894f, 0.831f, 1},
    YellowLine{0.914f, 0.714f, 0.227f, 1}, Paving{0.659f, 0.639f, 0.604f, 1}, Kerbstone{0.788f, 0.769f, 0.722f, 1},
    Lawn{0.471f, 0.639f, 0.275f, 1}, PathTone{0.851f, 0.773f, 0.612f, 1}, Clay{0.72f, 0.52f, 0.38f, 1},
    PlazaTone{0.68f, 0.59f, 0.50f, 1}, PlazaBand{0.52f, 0.36f, 0.31f, 1}, Sea{0.20f, 0.42f, 0.55f, 1};
// Width of the flat top of the kerb. The paving of inner blocks begins this far inside the kerb
// line, so the two never share a plane.
constexpr float KerbWidth = 0.32f;  // m

/// Rounded to millimetres: this keeps the files small, and the same on every machine.
float Short(float value) { return std::round(value * 1000) / 1000; }

// Gathers triangles of one look and tone into a single patch. Into moves the patch out, so a maker
// is filled first and handed over once.
class PatchMaker {
public:
    PatchMaker(Surface look, Color tone, float amount = 0) {
        _patch.Look = look;
        _patch.Main = tone;
        _patch.Amount = amount;
    }
    /// Counter-clockwise from above.
    void Add(const std::vector<Vector3>& corners, const std::vector<std::uint32_t>& triangles) {
        // The triangles count from the first of the given corners; adding the number of points
        // already there lets many shapes share one patch.
        const auto first = static_cast<std::uint32_t>(_patch.Points.size());
        for (Vector3 corner : corners) _patch.Points.push_back({Short(corner.x), Short(corner.y), Short(corner.z)});
        for (std::uint32_t corner : triangles) _patch.Triangles.push_back(first + corner);
    }
    // A polygon with fewer than three corners adds nothing, so a block too small for an inset can
    // pass its empty outline here.
    void Flat(const Polygon& polygon, float height) {
        if (polygon.size() < 3) return;
        std::vector<Vector3> corners;
        for (Vector2 p : polygon) corners.push_back({p.x, height, p.y});
        Add(corners, Triangulate(polygon));
    }
    // Corners go counter-clockwise; the quad is split along the diagonal from a to c.
    void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d) { Add({a, b, c, d}, {0, 1, 2, 0, 2, 3}); }
    void FlatQuad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float height) {
        Quad({a.x, height, a.y}, {b.x, height, b.y}, {c.x, height, c.y}, {d.x, height, d.y});
    }
    /// A band along a line.
    void Band(const Polyline& line, float width, float height) {
        // Right side first, then left, so each quad runs counter-clockwise. The two side lines may
        // differ in their number of points; the surplus of the longer one is left out.
        const Polyline right = line.Beside(-width / 2), left = line.Beside(width / 2);
        const std::size_t count = std::min(right.Points().size(), left.Points().size());
        for (std::size_t i = 0; i + 1 < count; ++i)
            FlatQuad(right.Points()[i], right.Points()[i + 1], left.Points()[i + 1], left.Points()[i], height);
    }
    // An empty maker leaves no patch in the model.
    void Into(ShapeModel& model) {
        if (!_patch.Triangles.empty()) model.Patches.push_back(std::move(_patch));
    }

private:
    Patch _patch;
};

// Holds references to its three inputs, so they must outlive it. It serves for one Build, which
// moves the result out.
class Builder {
public:
    Builder(const Description& description, const Streets& streets, const Blocks& blocks)
        : _description(description),
          _streets(streets),
          _blocks(blocks),
          _road(description.Height),
          _top(description.Height + KerbHeight) {}

    Ground Build() {
        const Vector2 low = _description.Min, high = _description.Max;
        // One flat quad at road height carries the whole city in the simulation. The blocks lie
        // above it, so the stretches add no triangles of their own.
        Touch({{low.x, _road, low.y}, {high.x, _road, low.y}, {high.x, _road, high.y}, {low.x, _road, high.y}},
              {0, 1, 2, 0, 2, 3});
        Surroundings();
        for (std::size_t i = 0; i < _blocks.All.size(); ++i) {
            // The piece must exist before Inner or Outside runs, since both write through Model().
            _result.Pieces.push_back({"Block" + std::to_string(i), {}});
            if (_blocks.All[i].IsOutside) {
                Outside(_blocks.All[i]);
            } else {
                Inner(_blocks.All[i]);
            }
        }
        for (const HillDescription& hill : _description.Hills) Hill(hill);
        for (std::size_t i = 0; i < _streets.Stretches.size(); ++i) {
            _result.Pieces.push_back({"Road" + std::to_string(i), {}});
            Markings(static_cast<int>(i));
        }
        // The result is a member, so without the move it would be copied.
        return std::move(_result);
    }

private:
    // The piece opened last. At least one piece must have been added before this is called.
    ShapeModel& Model() { return _result.Pieces.back().Model; }

    /// Given like patches; the simulation needs the triangles the other way round.
    void Touch(const std::vector<Vector3>& corners, const std::vector<std::uint32_t>& triangles) {
        const auto first = static_cast<std::uint32_t>(_result.Points.size());
        for (Vector3 corner : corners) _result.Points.push_back({Short(corner.x), Short(corner.y), Short(corner.z)});
        // Taking the corners as 0, 2, 1 turns each triangle over: {0, 1, 2} is stored as {0, 2,
        // 1}.
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
            for (std::size_t k : {0, 2, 1}) _result.Triangles.push_back(first + triangles[i + k]);
    }

    // Boxes are placed by their centre. The road box is 4 m thick and centred 2 m down, so its top
    // is exactly at road height; the sea ends 1.9 m below the road and the land 0.1 m above it.
    // These boxes are only drawn.
    void Surroundings() {
        const Vector2 low = _description.Min, high = _description.Max, size = high - low, middle = (low + high) * 0.5f;
        constexpr float Far = 900;
        _result.Pieces.push_back({"Road", {}});
        Model().Shapes.push_back(
            Shape::Box({middle.x, _road - 2, middle.y}, {size.x, 4, size.y}, Asphalt, Surface::Road));
        _result.Pieces.push_back({"Sea", {}});
        Model().Shapes.push_back(
            Shape::Box({middle.x, _road - 2.4f, high.y + Far / 2}, {2 * Far, 1, Far}, Sea, Surface::Gloss, 1));
        _result.Pieces.push_back({"Land", {}});
        // Width of the land on either side, so that it reaches as far as the strip behind the
        // city. With a city 400 m wide this is 700 m, centred 550 m from the middle: from 200 m to
        // 900 m. The city must be narrower than 1800 m.
        const float depth = Far, wide = (2 * Far - size.x) / 2;
        Model().Shapes.push_back(
            Shape::Box({middle.x, _road - 1.9f, low.y - depth / 2}, {2 * Far, 4, depth}, Paving, Surface::Road, 1));
        for (float side : {-1.0f, 1.0f})
            Model().Shapes.push_back(Shape::Box({middle.x + side * (size.x + wide) / 2, _road - 1.9f, middle.y},
                                                {wide, 4, size.y}, Paving, Surface::Road, 1));
    }

    // The block has to lie on the left of the kerb line, for inner and outer blocks alike: a
    // negative distance moves the foot out onto the road, a positive one moves the inner edge onto
    // the pavement. The foot lies as far out as the kerb is high, which gives straight edges a
    // slope of 45 degrees.
    void Kerb(const Polygon& kerb) {
        PatchMaker stone(Surface::Matte, Kerbstone);
        const Polygon foot = Beside(kerb, -KerbHeight), inner = Beside(kerb, KerbWidth);
        // Kerb, foot and inner edge are matched by index, so the offset outlines must keep the
        // corners of the kerb in number and order. The last corner joins the first.
        for (std::size_t i = 0; i < kerb.size(); ++i) {
            const std::size_t next = (i + 1) % kerb.size();
            const Vector2 a = kerb[i], b = kerb[next], c = foot[i], d = foot[next];
            const std::vector<Vector3> slope{{c.x, _road, c.y}, {d.x, _road, d.y}, {b.x, _top, b.y}, {a.x, _top, a.y}};
            Touch(slope, {0, 1, 2, 0, 2, 3});
            stone.Add(slope, {0, 1, 2, 0, 2, 3});
            stone.FlatQuad(a, b, inner[next], inner[i], _top);
        }
        stone.Into(Model());
    }
    // The simulation gets one flat top over the whole kerb outline. What follows is thin layers of
    // colour on it.
    void Inner(const Block& block) {
        std::vector<Vector3> corners;
        for (Vector2 p : block.Kerb) corners.push_back({p.x, _top, p.y});
        Touch(corners, Triangulate(block.Kerb));
        Kerb(block.Kerb);
        Vector2 middle{0};
        // The mean of the corners, used only to find the district whose paving applies.
        for (Vector2 corner : block.Kerb) middle += corner / static_cast<float>(block.Kerb.size());
        PatchMaker paving(Surface::Road,
                          block.Use == BlockUse::Square ? PlazaTone : _description.DistrictAt(middle).Paving, 1);
        paving.Flat(Beside(block.Kerb, KerbWidth), _top);
        paving.Into(Model());
        if (block.Use == BlockUse::Park || block.Use == BlockUse::Garden) {
            PatchMaker lawn(Surface::Grass, Lawn);
            // Raised 12 mm, because the paving goes on underneath and would flicker through at
            // equal height.
            lawn.Flat(block.InsideLine(Pavement), _top + 0.012f);
            lawn.Into(Model());
            const ParkPaths paths = ParkPaths::Of(block, _description);
            PatchMaker sand(Surface::Grass, PathTone);
            Polygon disc;
            // The radius of 7.5 m is also written in ParkPaths::Contains; change both together.
            for (int i = 0; i < 24; ++i) {
                const float angle = static_cast<float>(i) * 6.2831853f / 24;
                disc.push_back(paths.Middle + Vector2{std::cos(angle), std::sin(angle)} * 7.5f);
            }
            float height = _top + 0.020f;
            sand.Flat(disc, height);
            // The paths overlap each other and the disc near the middle, so each lies 3 mm above
            // the last: 23 mm, 26 mm and so on over the pavement.
            for (const Polyline& way : paths.Ways) sand.Band(way, paths.Width, height += 0.003f);
            sand.Into(Model());
        } else if (block.Use == BlockUse::Square) {  // darker stones around and across it
            PatchMaker bands(Surface::Road, PlazaBand, 1);
            const std::vector<Polyline> edges = block.Inside(Pavement);
            float height = _top + 0.012f;
            for (const Polyline& edge : edges) bands.Band(edge, 0.6f, height += 0.001f);
            // With four edges this pairs 0 with 2 and 1 with 3, the opposite sides. An edge of 40
            // m gives a count of 3, so bands start at one and two thirds of it; an edge under 24 m
            // gets none.
            for (std::size_t i = 0; i + 2 < edges.size(); ++i) {
                const Polyline &edge = edges[i], &across = edges[i + 2];
                const int count = static_cast<int>(edge.Length() / 12);
                for (int k = 1; k < count; ++k) {
                    const float share = static_cast<float>(k) / static_cast<float>(count);
                    // Opposite edges run in opposite directions around the block, so the far end
                    // is measured from the other end. The bands cross, hence the small rise for
                    // each.
                    bands.Band(Polyline({edge.At(edge.Length() * share), across.At(across.Length() * (1 - share))}),
                               0.35f, height += 0.0005f);
                }
            }
            bands.Into(Model());
        } else if (block.Use == BlockUse::Houses) {  // the yard behind the houses
            const Polygon yard = block.InsideLine(Pavement + 16);
            // Picks the ground from the position, so a yard keeps it from run to run. A first
            // corner at (40, -19) sums to 21, divisible by 3, and gives clay; (40, -18) gives 22
            // and a lawn. The test for an empty yard must come first, as it guards yard[0].
            const bool isGreen = yard.empty() || static_cast<int>(std::abs(yard[0].x + yard[0].y)) % 3 != 0;
            PatchMaker ground(Surface::Grass, isGreen ? Lawn : Clay);
            ground.Flat(yard, _top + 0.012f);
            ground.Into(Model());
        }
    }

    /// From the outermost kerb to the walls around the city.
    void Outside(const Block& block) {
        const Vector2 low = _description.Min, high = _description.Max;
        const Polygon& kerb = block.Kerb;
        Kerb(block.Kerb);
        // Sends a ray from a kerb corner, along the mean outward direction of its two edges, to
        // the border of the city. x and y are the distances to the borders it heads for, and the
        // nearer one is hit first. The corner must lie within the borders.
        const auto edge = [&](std::size_t i) {
            const Vector2 at = kerb[i], before = kerb[(i + kerb.size() - 1) % kerb.size()],
                          after = kerb[(i + 1) % kerb.size()];
            const Vector2 out = LeftOf(Normalized(Normalized(at - before) + Normalized(after - at)));
            // The tiny negative limit prevents a division by zero. For a ray straight along y, the
            // distance in x becomes huge and y decides.
            const float x = out.x > 0 ? (high.x - at.x) / out.x : (low.x - at.x) / std::min(out.x, -1e-6f);
            const float y = out.y > 0 ? (high.y - at.y) / out.y : (low.y - at.y) / std::min(out.y, -1e-6f);
            return at + out * std::min(x, y);
        };
        // One patch for each district, keyed by its address in Districts.
        std::map<const DistrictDescription*, PatchMaker> pavings;
        for (std::size_t i = 0; i < kerb.size(); ++i) {
            const std::size_t next = (i + 1) % kerb.size();
            const Vector2 a = kerb[i], b = kerb[next], c = edge(next), d = edge(i);
            std::vector<Vector3> corners{{a.x, _top, a.y}, {b.x, _top, b.y}, {c.x, _top, c.y}, {d.x, _top, d.y}};
            std::vector<std::uint32_t> triangles{0, 1, 2, 0, 2, 3};
            // If both coordinates differ, the two border points lie on different sides of the
            // rectangle and the quad would cut off its corner. For (100, 80) and (90, 100) the
            // added point is (100, 100). The x is chosen by distance from zero, the y by distance
            // from the middle of the city.
            const bool isRound = std::abs(c.x - d.x) > 0.01f && std::abs(c.y - d.y) > 0.01f;  // around a corner
            if (isRound) {
                const Vector2 corner{
                    std::abs(c.x) > std::abs(d.x) ? c.x : d.x,
                    std::abs(c.y - (low.y + high.y) / 2) > std::abs(d.y - (low.y + high.y) / 2) ? c.y : d.y};
                corners.push_back({corner.x, _top, corner.y});
                // Runs from d to c, against the direction of the quad on their common edge, so
                // that both face up.
                triangles.insert(triangles.end(), {3, 2, 4});
            }
            // The simulation gets the true height before the drawn copy is lowered. Unlike in
            // Inner, this paving starts at the kerb line itself and would otherwise share a plane
            // with the flat top of the kerb.
            Touch(corners, triangles);
            for (Vector3& p : corners) p.y -= 0.004f;  // under the kerbstones
            const DistrictDescription& district = _description.DistrictAt((a + b) * 0.5f);
            // The maker is created at the first piece of a district; later calls find it and only
            // add to it.
            pavings.try_emplace(&district, Surface::Road, district.Paving, 1.0f).first->second.Add(corners, triangles);
        }
        // Walks the districts in their own order. The map is sorted by address, which can change
        // between runs and would change the order of the patches.
        for (const DistrictDescription& district : _description.Districts) {
            const auto paving = pavings.find(&district);
            if (paving != pavings.end()) paving->second.Into(Model());
        }
        PatchMaker lawn(Surface::Grass, Lawn);
        for (const bool isWest : {true, false}) lawn.Flat(GreenBehindHouses(_description, isWest), _top + 0.012f);
        lawn.Into(Model());
    }

    // Point 0 is the summit, followed by 12 rings of 32 points. The heights come from HillAt, so
    // the surface agrees with what other callers are told, and the outermost ring comes down to
    // the pavement where no other hill reaches.
    void Hill(const HillDescription& hill) {
        _result.Pieces.push_back({"Hill", {}});
        constexpr int Rings = 12, Sectors = 32;
        PatchMaker grass(Surface::Grass, Lawn);
        std::vector<Vector3> corners{{hill.At.x, _top + hill.Height, hill.At.y}};
        std::vector<std::uint32_t> triangles;
        for (int ring = 1; ring <= Rings; ++ring) {
            for (int i = 0; i < Sectors; ++i) {
                const float angle = static_cast<float>(i) * 6.2831853f / Sectors,
                            away = hill.Radius * static_cast<float>(ring) / Rings;
                const Vector2 at = hill.At + Vector2{std::cos(angle), std::sin(angle)} * away;
                corners.push_back({at.x, _top + HillAt(_description, at), at.y});
                // Index of point k on ring r. The remainder closes the ring: place(2, 32) is 33,
                // the first point of ring 2.
                const auto place = [&](int r, int k) {
                    return static_cast<std::uint32_t>(r == 0 ? 0 : 1 + (r - 1) * Sectors + (k + Sectors) % Sectors);
                };
                if (ring == 1) {
                    triangles.insert(triangles.end(), {0, place(1, i), place(1, i + 1)});
                } else {
                    triangles.insert(triangles.end(), {place(ring - 1, i), place(ring, i), place(ring, i + 1),
                                                       place(ring - 1, i), place(ring, i + 1), place(ring - 1, i + 1)});
                }
            }
        }
        // Must come before the points are raised, so that the simulation keeps the height HillAt
        // gives.
        Touch(corners, triangles);
        for (Vector3& p : corners) p.y += 0.03f;  // over the lawn
        grass.Add(corners, triangles);
        grass.Into(Model());
    }

    /// Points towards the start of a line, on its left side: the direction of the cars arriving there.
    static void Arrow(PatchMaker& white, const Polyline& away, float at, float aside, float height) {
        // The tip lies at the given distance; `back` leads away from the junction. The head takes
        // the first 1.3 m and the shaft runs on to 3.4 m.
        const Vector2 back = away.Direction(at), side = LeftOf(back), tip = away.At(at) + side * aside;
        const auto place = [&](float behind, float left) {
            const Vector2 p = tip + back * behind + side * left;
            return Vector3{p.x, height, p.y};
        };
        white.Add({place(0, 0), place(1.3f, -0.42f), place(1.3f, 0.42f)}, {0, 1, 2});
        white.Quad(place(1.3f, -0.1f), place(3.4f, -0.1f), place(3.4f, 0.1f), place(1.3f, 0.1f));
    }

    /// The marks of years of traffic: mended places, seams, oil where cars stop, tyre marks where they brake.
    void Wear(int index, float from, float to) {
        const Stretch& stretch = _streets.Stretches[static_cast<std::size_t>(index)];
        // Each stretch has its own seed, so its marks repeat from run to run. Every draw moves the
        // generator on: adding, dropping or reordering one changes all later marks of that
        // stretch.
        RandomGenerator random(_description.Seed * 101 + index);
        const auto between = [&](float low, float high) {
            return low + (high - low) * static_cast<float>(random.NextDouble());
        };
        PatchMaker dark(Surface::Road, {0.275f, 0.28f, 0.30f, 1}), pale(Surface::Road, {0.375f, 0.378f, 0.385f, 1});
        // A rectangle centred at a distance along the line and set aside to its left. It takes its
        // direction at the centre and does not bend with the road.
        const auto place = [&](PatchMaker& patch, float at, float aside, float length, float width, float height) {
            const Vector2 along = stretch.Line.Direction(at) * (length / 2), left = LeftOf(stretch.Line.Direction(at)),
                          middle = stretch.Line.At(at) + left * aside, across = left * (width / 2);
            patch.FlatQuad(middle - along - across, middle + along - across, middle + along + across,
                           middle - along + across, _road + height);
        };
        // Dark marks may overlap each other, as they share one tone; pale ones lie 2 mm higher to
        // stay apart from them.
        constexpr float DarkHeight = 0.006f, PaleHeight = 0.008f;  // m above the road, below its markings
        for (float at = from + between(6, 24); at < to - 6; at += between(9, 24)) {
            const bool isDark = between(0, 1) < 0.6f;
            // Named one after another to fix the order of the draws; as arguments of one call
            // their order would be open. The widest patch, 3.1 m, still ends 0.65 m within the
            // half width.
            const float length = between(1.6f, 6.5f), width = between(1.1f, 3.1f),
                        aside = between(-1, 1) * (stretch.Half - 2.2f);
            place(isDark ? dark : pale, at, aside, length, width, isDark ? DarkHeight : PaleHeight);
        }
        // Seams: strips 9 cm long across the full width of the road.
        for (float at = from + between(8, 40); at < to - 6; at += between(14, 40))
            place(dark, at, 0, 0.09f, 2 * stretch.Half, DarkHeight);
        for (float side : {-1.0f, 1.0f}) {
            // Same step of 6.2 m as the bays in Markings, but starting 3 m later, which puts the
            // oil near the middle of a bay. About four in ten get a spot.
            for (float at = from + LaneEnd + 8; at < to - LaneEnd - 8; at += 6.2f) {
                if (between(0, 1) > 0.4f) continue;
                const Vector2 middle = stretch.Line.At(at) +
                                       LeftOf(stretch.Line.Direction(at)) * (side * (stretch.Half - between(1, 1.8f)));
                const float size = between(0.18f, 0.5f);
                Polygon spot;
                for (int i = 0; i < 7; ++i) {
                    const float angle = static_cast<float>(i) * 6.2831853f / 7;
                    spot.push_back(middle + Vector2{std::cos(angle), std::sin(angle)} * (size * between(0.7f, 1.2f)));
                }
                dark.Flat(spot, _road + DarkHeight);
            }
        }
        for (const bool isStart : {true, false}) {
            for (int lane = 0; lane < stretch.Lanes; ++lane) {
                if (between(0, 1) > 0.6f) continue;
                // The marks begin 0.8 m behind the stop line, whatever their length.
                const float length = between(4, 9), wheel = LaneWidth * (static_cast<float>(lane) + 0.5f),
                            at = isStart ? from + StopLine + 0.8f + length / 2 : to - StopLine - 0.8f - length / 2;
                // Arriving cars keep to the left of the line at its start and to its right at its
                // end, hence the sign. The two wheels run 1.5 m apart.
                for (float side : {-0.75f, 0.75f})
                    place(dark, at, (isStart ? 1.0f : -1.0f) * wheel + side, length, 0.19f, DarkHeight);
            }
        }
        dark.Into(Model());
        pale.Into(Model());
    }

    void Markings(int index) {
        const Stretch& stretch = _streets.Stretches[static_cast<std::size_t>(index)];
        // The setbacks of the junctions are taken off both ends; `from` and `to` are distances
        // along the line, and everything below is measured from them.
        const float from = _streets.ArmOf(index, true).SetBack,
                    to = stretch.Line.Length() - _streets.ArmOf(index, false).SetBack;
        PatchMaker white(Surface::Road, Marking), yellow(Surface::Road, YellowLine);
        float height = _road + 0.012f;
        const Polyline between = stretch.Line.Part(from + LaneEnd - 0.6f, to - LaneEnd + 0.6f);
        for (float side : {-0.14f, 0.14f}) yellow.Band(between.Beside(side), 0.11f, height);
        // Includes the last lane, whose outer edge is dashed too, towards the parking bays. Dashes
        // are 2.6 m long with gaps of 4.4 m, and one that would not fit whole is left out.
        for (int lane = 1; lane <= stretch.Lanes; ++lane) {
            for (float side : {-1.0f, 1.0f}) {
                const Polyline line = between.Beside(side * LaneWidth * static_cast<float>(lane));
                for (float at = 1; at + 2.6f < line.Length(); at += 7)
                    white.Band(line.Part(at, at + 2.6f), 0.12f, height);
            }
        }
        for (bool isStart : {true, false}) {
            // Turning the line round lets one piece of code serve both ends. On a line of 100 m
            // with a setback of 12 m at its end, `to` is 88 and `start` is 12 again.
            const Polyline away = isStart ? stretch.Line : stretch.Line.Reversed();
            const float start = isStart ? from : stretch.Line.Length() - to;
            const Vector2 at = away.At(start + ZebraDepth / 2), along = away.Direction(start + ZebraDepth / 2),
                          left = LeftOf(along);
            // Stripes on each side of the middle one. A half width of 7 m gives 6.5 / 1.6, cut to
            // 4, so nine stripes; the outermost ends at 6.71 m, short of the kerb.
            const int stripes = static_cast<int>((stretch.Half - 0.5f) / 1.6f);
            for (int i = -stripes; i <= stripes; ++i) {
                const Vector2 middle = at + left * (1.6f * static_cast<float>(i)), across = left * 0.31f,
                              reach = along * (ZebraDepth / 2);
                white.FlatQuad(middle - across - reach, middle - across + reach, middle + across + reach,
                               middle + across - reach, height + 0.004f);
            }
            // Cars arriving here drive towards the start of `away`, on its left side.
            const Vector2 stop = away.At(start + StopLine), side = LeftOf(away.Direction(start + StopLine));
            // The stop line covers only the arriving lanes: it starts 0.3 m from the centre line
            // and ends 0.1 m before the edge of the last lane.
            const Vector2 a = stop + side * 0.3f,
                          b = stop + side * (LaneWidth * static_cast<float>(stretch.Lanes) - 0.1f),
                          thick = away.Direction(start + StopLine) * 0.19f;
            white.FlatQuad(a - thick, a + thick, b + thick, b - thick, height + 0.004f);
            for (int lane = 0; lane < stretch.Lanes; ++lane)
                Arrow(white, away, start + StopLine + 7, LaneWidth * (static_cast<float>(lane) + 0.5f), height);
        }
        for (float side : {-1.0f, 1.0f}) {  // bays for parked cars
            for (float at = from + LaneEnd + 5; at < to - LaneEnd - 5; at += 6.2f) {
                const Vector2 along = stretch.Line.Direction(at), out = LeftOf(along) * side,
                              kerb = stretch.Line.At(at) + out * (stretch.Half - 0.05f), thick = along * 0.05f;
                const Vector2 inner = kerb - out * 2.1f;
                // On the right side the kerb end comes first, on the left the inner end. This
                // keeps the quad counter-clockwise, facing up.
                if (side < 0) {
                    white.FlatQuad(kerb - thick, kerb + thick, inner + thick, inner - thick, height);
                } else {
                    white.FlatQuad(inner - thick, inner + thick, kerb + thick, kerb - thick, height);
                }
            }
        }
        Wear(index, from, to);
        white.Into(Model());
        yellow.Into(Model());
        const float middle = stretch.Line.Length() * 0.5f;
        for (float side : {-1.0f, 1.0f}) {
            // Two covers, 9 m before and after the middle and on opposite sides of the line.
            const Vector2 at =
                stretch.Line.At(middle + side * 9) + LeftOf(stretch.Line.Direction(middle)) * (side * 2.6f);
            // Centred at half its thickness, so it rests on the road. The box gives the measures,
            // and the form is then changed to a cylinder.
            Shape cover = Shape::Box({Short(at.x), _road + 0.006f, Short(at.y)}, {0.75f, 0.012f, 0.75f},
                                     {0.24f, 0.235f, 0.24f, 1}, Surface::Road);
            cover.Form = Solid::Cylinder;
            Model().Shapes.push_back(cover);
        }
    }

    const Description& _description;
    const Streets& _streets;
    const Blocks& _blocks;
    float _road, _top;
    Ground _result;
};

}  // namespace

Ground Ground::Of(const Description& description, const Streets& streets, const Blocks& blocks) {
    return Builder(description, streets, blocks).Build();
}

// A right triangle in each of the two corners at the low y end, with legs of 44 m, kept 3.2 m off
// the borders. Both run counter-clockwise, as PatchMaker::Flat needs.
Polygon GreenBehindHouses(const Description& description, bool isWest) {
    constexpr float Lane = 3.2f, Long = 44;  // m
    const Vector2 low = description.Min + Lane;
    const float right = description.Max.x - Lane;
    if (isWest) return {low, {low.x + Long, low.y}, {low.x, low.y + Long}};
    return {{right - Long, low.y}, {right, low.y}, {right, low.y + Long}};
}
// Height above the pavement, not above zero. Each hill is a cosine bell: one 6 m high with a
// radius of 20 m gives 6 at its centre, 3 at 10 m and 0 at the rim. Where hills overlap the higher
// one counts, not the sum.
float HillAt(const Description& description, Vector2 place) {
    float height = 0;
    for (const HillDescription& hill : description.Hills) {
        const float share = Distance(hill.At, place) / hill.Radius;
        // The limit is needed because the cosine rises again beyond the rim: at a share of 1.5 it
        // would give half the height.
        if (share < 1) height = std::max(height, hill.Height * (std::cos(share * Pi) + 1) / 2);
    }
    return height;
}

ParkPaths ParkPaths::Of(const Block& block, const Description& description) {
    ParkPaths result;
    const std::vector<Polyline> edges = block.Inside(Pavement);
    float length = 0;
    for (const Polyline& edge : edges) {
        // Weighted by length, so that short edges hardly pull the middle towards them. The lower
        // limit of 1 below avoids a division by zero when there are no edges.
        result.Middle += edge.At(edge.Length() / 2) * edge.Length();
        length += edge.Length();
    }
    result.Middle /= std::max(length, 1.0f);
    for (const HillDescription& hill : description.Hills) {  // the paths meet beside the hill
        const Vector2 away = result.Middle - hill.At;
        const float room = hill.Radius + 12;
        // Only hills inside this block count. The middle is pushed straight away from the hill to
        // its radius plus 12 m, which leaves 4.5 m between the slope and the disc. If both nearly
        // coincide there is no direction to follow, so it goes towards negative x.
        if (Length(away) < room && IsInside(block.Kerb, hill.At))
            result.Middle = hill.At + (Length(away) < 0.1f ? Vector2{-1, 0} : Normalized(away)) * room;
    }
    for (const Polyline& edge : edges) {
        if (edge.Length() < 12) continue;
        // Halfway between the point nearest to the middle and the centre of the edge, so the gate
        // stays within the middle half. On an edge of 40 m, a nearest point at 30 gives 25, and
        // one at 0 gives 10.
        const Vector2 gate = edge.At(edge.Nearest(result.Middle) * 0.5f + edge.Length() * 0.25f);
        Polyline way({gate, result.Middle});
        // A path that comes within 3 m of the foot of any hill is dropped, not led around it, so a
        // park may have fewer paths than long edges.
        const bool isFree = std::none_of(description.Hills.begin(), description.Hills.end(), [&](const auto& hill) {
            float distance = 0;
            way.Nearest(hill.At, &distance);
            return distance < hill.Radius + 3;
        });
        if (isFree) result.Ways.push_back(std::move(way));
    }
    return result;
}
// True on the disc or on a path, both widened by `more` metres. The distance to a path is measured
// to its centre line, hence half the width.
bool ParkPaths::Contains(Vector2 place, float more) const {
    return Distance(place, Middle) < 7.5f + more || std::any_of(Ways.begin(), Ways.end(), [&](const Polyline& way) {
               float distance = 0;
               way.Nearest(place, &distance);
               return distance < Width / 2 + more;
           });
}

}  // namespace city
