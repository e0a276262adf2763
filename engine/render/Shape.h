#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

enum class Solid : std::uint8_t {
    Box,
    Cylinder,  // along y
    Ball,
    Rail,  // upright bars between two beams; the bevel is half their thickness
};
enum class Surface : std::uint8_t {
    Matte,  // Amount: stripes of Main and Second across its width; 0: none
    Wall,   // Amount: kind of windows: 0 none (0.3: of bricks), 1 brick house, 2 plaster, 3 stone, 4 glass; 5 a shop's,
            // 6 a bare pane
    Gloss,  // Amount: 0 paint, 1 window pane
    Glow,   // Amount: brightness; by day it shows its colour
    Leaf,   // Amount: 0 sways in the wind, 1 is held by a wall
    Road,
    Grass,
    Sign,  // Word, in letters of the colour Second, which run downwards on a tall one; without one, Amount: kind of
           // painting, whose fraction varies it: 1 sunset, 2 hills, 3 arcs, 4 leaves, 5 houses at night, 6 a poster
};
DESCRIBE_ENUM(Solid, Box, Cylinder, Ball, Rail)
DESCRIBE_ENUM(Surface, Matte, Wall, Gloss, Glow, Leaf, Road, Grass, Sign)

/// A simple solid. Everything visible is made of them.
struct Shape {
    Solid Form = Solid::Box;
    Surface Look = Surface::Matte;
    Vector3 Position{0};  // of its middle
    Quaternion Rotation{1, 0, 0, 0};
    Vector3 Size{1};
    float Bevel = 0;      // m, of all edges
    Vector2 Taper{1, 1};  // width and depth of the top relative to the base
    float Shear = 0;      // m, the top forwards relative to the base
    Color Main, Second;   // Second: trim of walls
    float Amount = 0;     // see Surface
    std::string Word;     // of a Sign: up to 10 letters
    int Bone = -1;        // the HumanBone that carries it: its place is relative to that bone
    int Slot = 0;         // from 1: replaces Main with the renderer's colour of that number

    /// Of one colour.
    static Shape Box(Vector3 middle, Vector3 size, Color tone, Surface look = Surface::Matte, float amount = 0) {
        Shape box;
        box.Look = look;
        box.Position = middle;
        box.Size = size;
        box.Main = box.Second = tone;
        box.Amount = amount;
        return box;
    }
    DESCRIBED(Shape)
};

struct Patch {  // curved streets, lawns, water
    Surface Look = Surface::Road;
    Color Main;
    float Amount = 0;  // see Surface
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;
    DESCRIBED(Patch)
};

struct GroundMark {  // a lamp's pool of light, or contact shadow, seen from above
    Vector3 Position{0};
    Vector2 HalfSize{1};
    float Soft = 0;  // 0..1: the share taken by the soft edge
    Color Light{0, 0, 0, 1};
    float Shade = 0;  // 0..1
    DESCRIBED(GroundMark)
};

struct Glow {  // the halo around a lamp
    Vector3 Position{0};
    float Size = 0.5f;  // m
    Color Light;
    bool IsLamp = true;   // only while the lamps are on
    bool IsHaze = false;  // without a bright middle: many of them form a beam
    DESCRIBED(Glow)
};

}  // namespace engine
