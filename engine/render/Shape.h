#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {

enum class Solid : std::uint8_t { Box, Cylinder, Ball };
enum class Surface : std::uint8_t { Matte, Wall, Gloss, Glow, Leaf, Road, Grass };
struct Shape {
    Solid Form = Solid::Box;
    Surface Look = Surface::Matte;
    Vector3 Position{0};
    Quaternion Rotation{1, 0, 0, 0};
    Vector3 Size{1};
    float Bevel = 0;
    Vector2 Taper{1, 1};
    float Shear = 0;  // top against foot
    Color Main, Second;
    float Amount = 0;
    int Bone = -1;
};

class Mesh;
Mesh* Bake(std::span<const Shape> shapes);  // to change its vertices later: dented cars

struct Patch {  // curved streets
    Surface Look = Surface::Road;
    Color Main;
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;
};

struct GroundMark {  // a lamp's pool of light, or contact shade
    Vector2 HalfSize{1};
    float Soft = 0;
    Color Light;
    float Shade = 0;
};

}  // namespace engine
