#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "engine/text/Font.h"

namespace engine {

/// How a box is filled.
struct BoxStyle {
    Color Top, Bottom;  // a gradient from top to bottom
    float Radius = 0;   // canvas units, like all sizes here
    float Border = 0;
    Color BorderColor{0, 0, 0, 0};
    float Shadow = 0;                // how far it reaches
    float FillFrom = 0, FillTo = 1;  // of a ring or disc, in turns from the top; 0 and 1: all of it
    float RingWidth = 0;             // 0: a disc or box
    bool IsRadial = false;
    float Cut[2] = {0, 1};  // the part of the width to draw
    float CutUp[2] = {0, 1};
};

struct StillPicture;

/// Collects everything that windows show into a list of quads for one draw call; each painted picture needs another
/// one.
class UiBatch {
public:
    struct Vertex {
        float Place[2], Local[2], Half[2];
        float Radius, Border, Soft, Kind;
        std::uint32_t Color, Second, BorderColor;
        float Texture[2];
        float Fill[2], Ring;
        float Clip[4], ClipTurn[2], ClipRadius;
    };

    // For graphics, in the coordinates of their own rectangles.
    void Box(Vector2 centre, Vector2 size, const BoxStyle& style);
    /// The pen is in canvas units; the glyph's size is exact. `slant`: how far its top leans to the right.
    void DrawGlyph(const Glyph& glyph, Vector2 pen, Color color, float slant = 0);
    void DrawGlyph(const Glyph& glyph, Vector2 centre, Vector2 size, Color color);
    void DrawGlyph(const Glyph& glyph, Vector2 centre, Vector2 right, Vector2 up, Color color);  // its sides, turned
    void Triangle(const Vector2 (&corners)[3], const Color (&colors)[3]);
    float PixelsPerUnit() const { return _scale; }

    void Picture(Vector2 centre, Vector2 size, Color color);  // the off-screen camera's picture
    void Picture(StillPicture& picture, Vector2 centre, Vector2 size, Color color, float greyness = 0);

    // For the canvases.
    struct ClipBox {
        Vector2 Centre{0}, Half{1e6f};  // pixels
        Vector2 Turn{1, 0};
        float Radius = 0;
    };
    void Begin();
    void SetPlace(Vector2 origin, Vector2 right, Vector2 up, float scale, float alpha, const ClipBox& clip);
    /// Four per quad, with triangles as in QuadCorners.
    std::span<const Vertex> Vertices() const { return _vertices; }
    static constexpr std::uint32_t QuadCorners[] = {0, 1, 2, 2, 1, 3};
    /// From this vertex on, this painted picture is used instead of the camera's.
    struct Run {
        std::size_t First;
        StillPicture* Picture;  // nullptr: the camera's
    };
    std::span<const Run> Runs() const { return _runs; }

private:
    void Quad(Vector2 low, Vector2 high, Vertex vertex, Vector2 textureLow, Vector2 textureHigh, Vector2 centre);
    std::uint32_t Pack(const Color& color) const;
    Vector2 ToPixels(Vector2 local) const { return _origin + _right * local.x + _up * local.y; }

    std::vector<Vertex> _vertices;
    std::vector<Run> _runs;
    Vector2 _origin{0}, _right{1, 0}, _up{0, 1};
    float _scale = 1, _alpha = 1;
    ClipBox _clip;
};

}  // namespace engine
