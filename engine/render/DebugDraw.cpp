#include "engine/render/DebugDraw.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <glm/geometric.hpp>
#include <vector>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Drawing.h"
#include "engine/render/GlTools.h"
#include "engine/render/Mesh.h"
#include "engine/render/ShapeRenderer.h"

namespace engine {
namespace {

struct Corner {
    float Place[3];
    std::uint32_t Tone;
};
struct Segment {
    Corner Ends[2];
    float Until;  // real time
};

bool s_isOn = false;
std::vector<Segment>& Lines() {
    static auto& lines = *new std::vector<Segment>;
    return lines;
}

const ResetHook s_reset{[] {
    s_isOn = false;
    Lines().clear();
}};
const FrameHook s_forget{
    FramePhase::SystemEvents,
    [] { std::erase_if(Lines(), [now = Clock::RealTime()](const Segment& line) { return line.Until < now; }); }};

int DrawLines(const Camera&) {
    constexpr float Width = 3;  // pixels, if the device supports it
    if (Lines().empty()) return 0;
    static const unsigned program = MakeProgram("lines.vert", "lines.frag");
    static Stream<Corner> corners;
    corners.Items.clear();
    for (const Segment& line : Lines()) corners.Items.insert(corners.Items.end(), line.Ends, line.Ends + 2);
    glUseProgram(program);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    for (GLuint i = 2; i < 10; ++i) glDisableVertexAttribArray(i);
    corners.Upload(GL_ARRAY_BUFFER);
    Attribute(0, 3, sizeof(Corner), offsetof(Corner, Place), 0);
    Attribute(1, 4, sizeof(Corner), offsetof(Corner, Tone), 0, true);
    glLineWidth(Width);
    glDrawArrays(GL_LINES, 0, static_cast<GLsizei>(corners.Items.size()));
    glLineWidth(1);
    return 1;
}
const WorldDrawingHook s_draw{&DrawLines};

}  // namespace

bool DebugDraw::IsOn() { return s_isOn; }
void DebugDraw::SetOn(bool on) { s_isOn = on; }
std::size_t DebugDraw::LineCount() { return Lines().size(); }

void DebugDraw::Line(Vector3 from, Vector3 to, Color color, float seconds) {
    if (!s_isOn) return;
    const std::uint32_t tone = PackColor(color);
    Lines().push_back({{{{from.x, from.y, from.z}, tone}, {{to.x, to.y, to.z}, tone}}, Clock::RealTime() + seconds});
}

void DebugDraw::Box(Vector3 middle, Vector3 halfSize, Quaternion rotation, Color color, float seconds) {
    auto corner = [&](int i) {
        return middle + rotation * (halfSize * Vector3{i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1});
    };
    for (int i = 0; i < 8; ++i) {
        for (int bit : {1, 2, 4}) {
            if ((i & bit) == 0) Line(corner(i), corner(i | bit), color, seconds);
        }
    }
}
void DebugDraw::Box(const Bounds& bounds, Color color, float seconds) {
    Box(bounds.Centre(), bounds.Size() * 0.5f, {1, 0, 0, 0}, color, seconds);
}

void DebugDraw::Disc(Vector3 middle, float radius, Vector3 normal, Color color, float seconds) {
    constexpr int Parts = 24;
    const Vector3 other = std::abs(normal.y) > 0.9f * glm::length(normal) ? Vector3{1, 0, 0} : Vector3{0, 1, 0};
    const Vector3 right = glm::normalize(glm::cross(normal, other)), up = glm::normalize(glm::cross(right, normal));
    auto rim = [&](int i) {
        const float angle = 6.2831853f * static_cast<float>(i) / Parts;
        return middle + (right * std::cos(angle) + up * std::sin(angle)) * radius;
    };
    for (int i = 0; i < Parts; ++i) Line(rim(i), rim(i + 1), color, seconds);
}
void DebugDraw::Sphere(Vector3 middle, float radius, Color color, float seconds) {
    for (Vector3 normal : {Vector3{1, 0, 0}, Vector3{0, 1, 0}, Vector3{0, 0, 1}})
        Disc(middle, radius, normal, color, seconds);
}

void DebugDraw::Wire(const Mesh& mesh, Vector3 place, Quaternion rotation, Vector3 scale, Color color, float seconds) {
    auto corner = [&](std::size_t i) { return place + rotation * (scale * mesh.Vertices[mesh.Triangles[i]]); };
    for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3) {
        for (std::size_t k = 0; k < 3; ++k) Line(corner(i + k), corner(i + (k + 1) % 3), color, seconds);
    }
}

}  // namespace engine
