/*
 * Builds each kind of solid once, as corners within about -1..1 that can be stretched to any
 * shape. Each corner also has an inset, the directions in which the bevel pulls it inwards, so
 * that one mesh serves all sizes and bevels. PlaceCorner applies a shape's size, bevel, taper and
 * shear to such a corner, and Bake uses it to join many shapes into one Mesh. The triangle lists
 * of round solids hold a coarse version first and the full one from FullStart on; a box has its
 * faces first, up to PlainCount, and then its bevels. The bounds and normals of a Mesh are worked
 * out here as well.
 */
#include "engine/render/Solids.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/base/Geometry.h"
#include "engine/render/Mesh.h"

namespace engine {
namespace {

// From outside, corners are ordered so that cross(b - a, c - a) points into the solid: the world is left-handed.
void AddTriangle(SolidMesh& mesh, std::size_t a, std::size_t b, std::size_t c) {
    // The corners are pulled in as if by a bevel of 0.1. Without it, the triangles of a bevel
    // would have no area, and their direction could not be told.
    const auto& v = mesh.Vertices;
    Vector3 pa = v[a].Corner - v[a].Inset * 0.1f, pb = v[b].Corner - v[b].Inset * 0.1f,
            pc = v[c].Corner - v[c].Inset * 0.1f;
    Vector3 turn = glm::cross(pb - pa, pc - pa);
    // Drops triangles without area, such as those at the poles of a ball, where a whole ring falls
    // onto one point.
    if (glm::dot(turn, turn) < 1e-12f) return;
    // The normals point outwards and the cross product must point inwards, so callers may give the
    // corners in any order.
    if (glm::dot(turn, v[a].Normal + v[b].Normal + v[c].Normal) > 0) std::swap(b, c);
    for (std::size_t index : {a, b, c}) mesh.Triangles.push_back(static_cast<std::uint16_t>(index));
}

// Each corner of the box exists three times, once for each face that meets there, which gives 24
// vertices. The bevels are strips and triangles between these copies, and open up only when the
// insets draw them apart.
SolidMesh MakeBox() {
    SolidMesh mesh;
    // Vertex of a face (axis, sign) at the corner with the given signs.
    auto at = [](int axis, std::array<int, 3> signs) {
        // One bit for each positive sign: for axis 1 and signs (1, -1, 1) the corner is 5 and the
        // vertex 8 + 5 = 13.
        int corner = (signs[0] > 0) + 2 * (signs[1] > 0) + 4 * (signs[2] > 0);
        return static_cast<std::size_t>(axis * 8 + corner);
    };
    mesh.Vertices.resize(24);
    for (int axis = 0; axis < 3; ++axis) {
        for (int corner = 0; corner < 8; ++corner) {
            std::array<int, 3> signs{corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1};
            Vector3 place(signs[0], signs[1], signs[2]), normal{0}, inset = place;
            normal[axis] = place[axis];
            // A face stays in its own plane and only shrinks along the other two axes, which makes
            // room for the bevel.
            inset[axis] = 0;
            mesh.Vertices[at(axis, signs)] = {place, inset, normal};
        }
    }
    auto signsOf = [](int axis, int sign, int u, int v) {
        std::array<int, 3> signs{};
        signs[static_cast<std::size_t>(axis)] = sign;
        signs[static_cast<std::size_t>((axis + 1) % 3)] = u;
        signs[static_cast<std::size_t>((axis + 2) % 3)] = v;
        return signs;
    };
    for (int axis = 0; axis < 3; ++axis) {
        for (int sign : {-1, 1}) {
            std::size_t quad[] = {at(axis, signsOf(axis, sign, -1, -1)), at(axis, signsOf(axis, sign, 1, -1)),
                                  at(axis, signsOf(axis, sign, 1, 1)), at(axis, signsOf(axis, sign, -1, 1))};
            AddTriangle(mesh, quad[0], quad[1], quad[2]);
            AddTriangle(mesh, quad[0], quad[2], quad[3]);
        }
    }
    // Without a bevel the faces alone close the box, so drawing can stop here.
    mesh.PlainCount = mesh.Triangles.size();
    for (int axis = 0; axis < 3; ++axis) {  // the edges along each axis, between the two other faces
        int u = (axis + 1) % 3, v = (axis + 2) % 3;
        for (int su : {-1, 1}) {
            for (int sv : {-1, 1}) {
                std::array<int, 3> low{}, high{};
                low[static_cast<std::size_t>(axis)] = -1;
                high[static_cast<std::size_t>(axis)] = 1;
                low[static_cast<std::size_t>(u)] = high[static_cast<std::size_t>(u)] = su;
                low[static_cast<std::size_t>(v)] = high[static_cast<std::size_t>(v)] = sv;
                // Both ends of the edge are taken from each of the two faces that meet there;
                // together they form the strip between them.
                AddTriangle(mesh, at(u, low), at(u, high), at(v, high));
                AddTriangle(mesh, at(u, low), at(v, high), at(v, low));
            }
        }
    }
    for (int corner = 0; corner < 8; ++corner) {
        std::array<int, 3> signs{corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1};
        // The three copies of one corner close the gap left between three bevelled edges.
        AddTriangle(mesh, at(0, signs), at(1, signs), at(2, signs));
    }
    return mesh;
}

SolidMesh MakeCylinder() {
    constexpr int Sides = 14;
    SolidMesh mesh;
    auto around = [](int i) {
        float angle = 2 * Pi * static_cast<float>(i % Sides) / Sides;
        return Vector3{std::cos(angle), 0, std::sin(angle)};
    };
    // For each end: a ring of the side, a ring of the cap, and the cap's middle.
    for (float end : {-1.0f, 1.0f}) {
        // The ring of the side moves up or down with the bevel, that of the cap moves towards the
        // axis. Their normals differ too, so the rim stays sharp in the shading.
        for (int i = 0; i < Sides; ++i)
            mesh.Vertices.push_back({around(i) + Vector3{0, end, 0}, {0, end, 0}, around(i)});
        for (int i = 0; i < Sides; ++i)
            mesh.Vertices.push_back({around(i) + Vector3{0, end, 0}, around(i), {0, end, 0}});
        mesh.Vertices.push_back({{0, end, 0}, {0, 0, 0}, {0, end, 0}});
    }
    // Vertices for each end, 14 + 14 + 1 = 29; adding it leads from a bottom vertex to the same
    // one at the top.
    constexpr int End = 2 * Sides + 1;
    auto addWalls = [&](int step) {
        // The step has to divide Sides for the wall to close: 2 gives 7 sides, 1 gives all 14.
        for (int i = 0; i < Sides; i += step) {
            const int next = (i + step) % Sides;
            auto add = [&](int a, int b, int c) {
                AddTriangle(mesh, static_cast<std::size_t>(a), static_cast<std::size_t>(b),
                            static_cast<std::size_t>(c));
            };
            add(i, next, End + next);
            add(i, End + next, End + i);
            // The cap is a fan from its ring to its middle, the last vertex of that end.
            for (int end : {0, End}) add(end + Sides + i, end + Sides + next, end + 2 * Sides);
        }
    };
    addWalls(2);
    // The coarse version ends here and the full one starts, so the two are drawn instead of each
    // other, never together.
    mesh.PlainCount = mesh.FullStart = mesh.Triangles.size();
    addWalls(1);
    // The bevel joins the two rings at each end, and belongs to the full version only.
    for (int i = 0; i < Sides; ++i) {
        int next = (i + 1) % Sides;
        for (int end : {0, End}) {
            auto v = [&](int index) { return static_cast<std::size_t>(end + index); };
            AddTriangle(mesh, v(i), v(next), v(Sides + next));
            AddTriangle(mesh, v(i), v(Sides + next), v(Sides + i));
        }
    }
    return mesh;
}

SolidMesh MakeBall() {
    constexpr int Around = 14, Rows = 8;
    SolidMesh mesh;
    for (int row = 0; row <= Rows; ++row) {
        // Runs from the lowest point, row 0, over the equator at row 4 to the top at row 8.
        float height = Pi * static_cast<float>(row) / Rows;
        for (int i = 0; i < Around; ++i) {
            float angle = 2 * Pi * static_cast<float>(i) / Around;
            Vector3 out{std::sin(height) * std::cos(angle), -std::cos(height), std::sin(height) * std::sin(angle)};
            mesh.Vertices.push_back({out, {0, 0, 0}, out});
        }
    }
    auto addSkin = [&](int step) {
        for (int row = 0; row < Rows; row += step) {
            for (int i = 0; i < Around; i += step) {
                // The remainder leads from the last corner of a ring back to its first. Steps of 2
                // work because both 14 and 8 are even.
                auto v = [&](int r, int s) { return static_cast<std::size_t>(r * Around + s % Around); };
                AddTriangle(mesh, v(row, i), v(row, i + step), v(row + step, i + step));
                AddTriangle(mesh, v(row, i), v(row + step, i + step), v(row + step, i));
            }
        }
    };
    addSkin(2);
    mesh.PlainCount = mesh.FullStart = mesh.Triangles.size();
    addSkin(1);
    return mesh;
}

/// An icosahedron whose faces are divided into four, twice. Every corner is moved slightly.
SolidMesh MakeCrown() {
    SolidMesh mesh;
    const float golden = (1 + std::sqrt(5.0f)) / 2;
    std::vector<Vector3> corners;
    // Taking the axes in turn gives the 12 corners (±1, ±golden, 0), (0, ±1, ±golden) and
    // (±golden, 0, ±1), pushed out to the unit sphere.
    for (int axis = 0; axis < 3; ++axis) {
        for (float a : {-1.0f, 1.0f}) {
            for (float b : {-golden, golden}) {
                Vector3 corner{0};
                corner[axis] = a;
                corner[(axis + 1) % 3] = b;
                corners.push_back(glm::normalize(corner));
            }
        }
    }
    using Side = std::array<std::size_t, 3>;
    std::vector<Side> sides;
    // Neighbours are 2 apart before normalising and about 1.05 after it; the next nearest corners
    // are about 1.7 apart. The margin only absorbs rounding, and three mutual neighbours make one
    // of the 20 sides.
    const float edge = 2 / std::sqrt(1 + golden * golden) + 0.01f;
    for (std::size_t a = 0; a < corners.size(); ++a) {
        for (std::size_t b = a + 1; b < corners.size(); ++b) {
            for (std::size_t c = b + 1; c < corners.size(); ++c) {
                const auto touch = [&](std::size_t i, std::size_t k) {
                    return glm::distance(corners[i], corners[k]) < edge;
                };
                if (touch(a, b) && touch(b, c) && touch(a, c)) sides.push_back({a, b, c});
            }
        }
    }
    const auto middle = [&](std::size_t a, std::size_t b) {
        const Vector3 between = glm::normalize(corners[a] + corners[b]);
        // Two sides share each edge and must get the same middle. Separate ones would be moved
        // differently below and tear the surface open.
        const auto known = std::find_if(corners.begin(), corners.end(),
                                        [&](Vector3 corner) { return glm::distance(corner, between) < 1e-4f; });
        if (known != corners.end()) return static_cast<std::size_t>(known - corners.begin());
        corners.push_back(between);
        return corners.size() - 1;
    };
    const auto cut = [&] {
        std::vector<Side> smaller;
        for (auto [a, b, c] : sides) {
            const std::size_t ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
            // Three triangles at the corners and one in the middle, so each cut makes four of one:
            // 20, 80, then 320.
            smaller.insert(smaller.end(), {{a, ab, ca}, {ab, b, bc}, {ca, bc, c}, {ab, bc, ca}});
        }
        sides = smaller;
    };
    cut();
    // The second cut only appends corners, so the indices of these 80 sides stay valid and both
    // versions use the same vertices.
    const std::vector<Side> rough = sides;
    cut();
    std::uint32_t state = 12345;  // the same crown each time
    const auto random = [&state] {
        state = state * 1664525 + 1013904223;
        // The upper 24 bits, which a float holds exactly, are mapped to -1 up to just below 1.
        return static_cast<float>(state >> 8) / static_cast<float>(1 << 23) - 1;
    };
    for (Vector3 corner : corners) {
        constexpr float Aside = 0.07f, InOrOut = 0.065f;  // of the radius
        const float x = random(), y = random(), z = random();
        // First moved sideways and back onto the sphere, then in or out by up to 6.5 percent. The
        // normal keeps the new direction without the change of radius.
        const Vector3 out = glm::normalize(corner + Vector3{x, y, z} * Aside);
        mesh.Vertices.push_back({out * (1 + random() * InOrOut), {0, 0, 0}, out});
    }
    for (auto [a, b, c] : rough) AddTriangle(mesh, a, b, c);
    mesh.PlainCount = mesh.FullStart = mesh.Triangles.size();
    for (auto [a, b, c] : sides) AddTriangle(mesh, a, b, c);
    return mesh;
}

// Twelve bars across the width. Their places scale with the size, their thickness with the bevel.
SolidMesh MakeRail() {
    constexpr int Bars = 12;
    SolidMesh mesh;
    auto addBeam = [&](Vector3 from, Vector3 to, Vector3 thick) {
        for (int axis = 0; axis < 3; ++axis) {
            if (thick[axis] == 0) continue;  // its ends are hidden
            const int u = (axis + 1) % 3, v = (axis + 2) % 3;
            for (float side : {-1.0f, 1.0f}) {
                const std::size_t first = mesh.Vertices.size();
                for (auto [a, b] : {std::pair{-1.0f, -1.0f}, {1.0f, -1.0f}, {1.0f, 1.0f}, {-1.0f, 1.0f}}) {
                    Vector3 sign{0}, normal{0};
                    sign[axis] = normal[axis] = side;
                    sign[u] = a;
                    sign[v] = b;
                    const Vector3 corner = (from + to) * 0.5f + (to - from) * 0.5f * sign;
                    // The corner itself lies on the beam's middle line, and the negative inset
                    // pushes it outwards: a bevel of 0.02 makes a bar 0.04 thick, however large
                    // the rail is.
                    mesh.Vertices.push_back({corner, -sign * thick, normal});
                }
                AddTriangle(mesh, first, first + 1, first + 2);
                AddTriangle(mesh, first, first + 2, first + 3);
            }
        }
    };
    // Counts to Bars inclusive, so that both ends get an upright: 13 of them with 12 gaps.
    for (int i = 0; i <= Bars; ++i) {
        const float x = -1 + 2 * static_cast<float>(i) / Bars;
        addBeam({x, -1, 0}, {x, 1, 0}, {1, 0, 1});
    }
    // The lower beam runs at 5 percent of the height, the upper one along the top.
    for (float y : {-0.9f, 1.0f}) addBeam({-1, y, 0}, {1, y, 0}, {0, 1, 1});
    // There is no separate bevel or coarse version: the whole list is always needed.
    mesh.PlainCount = mesh.Triangles.size();
    return mesh;
}

}  // namespace

const SolidMesh& MeshOf(Solid solid) {
    // Must stay in the order of Solid, whose value is the index. All four are built at the first
    // call.
    static const std::array<SolidMesh, 4> meshes{MakeBox(), MakeCylinder(), MakeBall(), MakeRail()};
    return meshes[static_cast<std::size_t>(solid)];
}

const SolidMesh& CrownMesh() {
    static const SolidMesh mesh = MakeCrown();
    return mesh;
}

// Places a corner exactly like the shader.
void PlaceCorner(const Shape& shape, const SolidVertex& vertex, Vector3& position, Vector3& normal) {
    // At most half the smallest side, where the insets from opposite sides meet; more would turn
    // the solid inside out.
    float bevel = std::min(shape.Bevel, 0.5f * std::min({shape.Size.x, shape.Size.y, shape.Size.z}));
    position = vertex.Corner * shape.Size * 0.5f - vertex.Inset * bevel;
    float height = std::max(shape.Size.y, 1e-6f);
    // 0 at the base and 1 at the top, so the base keeps its width. With a taper of 0.5, x is
    // multiplied by 0.75 halfway up and by 0.5 at the top.
    float t = position.y / height + 0.5f;
    position.x *= glm::mix(1.0f, shape.Taper.x, t);
    position.z = position.z * glm::mix(1.0f, shape.Taper.y, t) + shape.Shear * t;
    normal = vertex.Normal;
    // Tilts the normal with the slanted sides. If width and height are 2 and the taper is 0.5, a
    // side moves in by 0.5 over the height, and its normal (1, 0, 0) becomes (1, 0.25, 0) before
    // normalising. Shear tips the front downwards and the back upwards in the same way.
    normal.y -= (std::abs(normal.x) * shape.Size.x * 0.5f * (shape.Taper.x - 1) +
                 std::abs(normal.z) * shape.Size.z * 0.5f * (shape.Taper.y - 1) + normal.z * shape.Shear) /
                height;
    normal = glm::normalize(normal);
}

// Joins the shapes into one mesh in the space their positions are given in; bones are not applied.
// Of the colours only the main one is kept, taken from the slot if colours has it.
std::shared_ptr<Mesh> Bake(std::span<const Shape> shapes, std::span<const Color> colors) {
    auto mesh = std::make_shared<Mesh>();
    for (const Shape& shape : shapes) {
        const SolidMesh& solid = MeshOf(shape.Form);
        const auto slot = static_cast<std::size_t>(shape.Slot);
        const Color main = slot > 0 && slot <= colors.size() ? colors[slot - 1] : shape.Main;
        // The solid's indices count from 0, so they are shifted past the vertices of earlier
        // shapes.
        auto first = static_cast<std::uint32_t>(mesh->Vertices.size());
        for (const SolidVertex& vertex : solid.Vertices) {
            Vector3 position{0}, normal{0};
            PlaceCorner(shape, vertex, position, normal);
            mesh->Vertices.push_back(shape.Position + shape.Rotation * position);
            mesh->Normals.push_back(shape.Rotation * normal);
            mesh->Colors.push_back(main);
            mesh->Looks.push_back(shape.Look);
            mesh->Amounts.push_back(shape.Amount);
        }
        // Only solids without a coarse version may stop at PlainCount: for the others it equals
        // FullStart, and nothing would be left to draw.
        const bool isPlain = shape.Bevel <= 0 && solid.FullStart == 0;
        const std::size_t end = isPlain ? solid.PlainCount : solid.Triangles.size();
        for (std::size_t i = solid.FullStart; i < end; ++i) mesh->Triangles.push_back(first + solid.Triangles[i]);
    }
    return mesh;
}

Bounds Mesh::LocalBounds() const {
    if (Vertices.empty()) return {};
    // Starts from a real vertex, as starting from zero would always draw the origin into the
    // bounds.
    Bounds bounds{Vertices[0], Vertices[0]};
    for (Vector3 vertex : Vertices) bounds = {glm::min(bounds.Min, vertex), glm::max(bounds.Max, vertex)};
    return bounds;
}

// Replaces all normals by the sum over the triangles at each vertex, larger ones weighing more.
// Only triangles that share an index are smoothed together; vertices that merely lie in the same
// place keep a hard edge.
void Mesh::RecalculateNormals() {
    Normals.assign(Vertices.size(), Vector3{0});
    for (std::size_t i = 0; i + 2 < Triangles.size(); i += 3) {
        Vector3 a = Vertices[Triangles[i]], b = Vertices[Triangles[i + 1]], c = Vertices[Triangles[i + 2]];
        Vector3 out = -glm::cross(b - a, c - a);
        for (std::size_t k = 0; k < 3; ++k) Normals[Triangles[i + k]] += out;
    }
    for (Vector3& normal : Normals) {
        float length = glm::length(normal);
        // Vertices without a triangle of any area have no direction, and get one upwards instead
        // of a division by zero.
        normal = length > 1e-12f ? normal / length : Vector3{0, 1, 0};
    }
}

}  // namespace engine
