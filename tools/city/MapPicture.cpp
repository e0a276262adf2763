/*
 * Paints the plan into a grid of colour samples and returns it as the bytes of a PNG. Each shape
 * overwrites what lies below it, so the order of calls in MapPictureOf decides what stays visible.
 * Polygons go to Fill directly, lines reach it as discs and rectangles, and Png averages the
 * samples into pixels at the end.
 */
#include "tools/city/MapPicture.h"

#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/Errors.h"

namespace city {
namespace {

// The picture covers 700 m, so a pixel is half a metre wide and a sample a sixth of a metre, 4200
// of them in each direction.
constexpr int Side = 1400, Fine = 3;  // pixels; samples per pixel in each direction

struct Tone {
    std::uint8_t Red, Green, Blue;
};
constexpr Tone Water{24, 52, 92}, Land{44, 56, 84}, Pavements{58, 72, 106}, Road{142, 156, 192}, Avenue{196, 204, 226},
    House{82, 98, 140}, Green{52, 108, 86}, Plaza{112, 100, 104}, Landmark{150, 124, 96};

class Painting {
public:
    explicit Painting(Vector2 middle) : _low(middle - MapHalfSide), _parts(std::size_t(Wide) * Wide, Land) {}

    // Goes through the rows of samples and fills between pairs of crossed edges, so the polygon
    // may be concave and run either way round. Parts beyond the picture are cut off.
    void Fill(const Polygon& polygon, Tone tone) {
        if (polygon.size() < 3) return;
        float low = 1e9f, high = -1e9f;
        for (Vector2 p : polygon) {
            low = std::min(low, p.y);
            high = std::max(high, p.y);
        }
        const int first = std::max(0, RowOf(low) - 1), last = std::min(Wide - 1, RowOf(high) + 1);
        std::vector<float> edges;
        for (int row = first; row <= last; ++row) {
            const float y = _low.y + (static_cast<float>(row) + 0.5f) * Step;
            edges.clear();
            for (std::size_t i = 0; i < polygon.size(); ++i) {
                const Vector2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
                // An end on the scan line counts as below it, so a corner where the outline passes
                // through gives one crossing, not two. Level edges fail the test, which keeps the
                // divisor from being 0.
                if ((a.y <= y) != (b.y <= y)) edges.push_back(a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
            }
            std::sort(edges.begin(), edges.end());
            for (std::size_t i = 0; i + 1 < edges.size(); i += 2) {
                // A sample is painted if its centre lies between the edges: from 1 m to 2 m off
                // the west side these are columns 6 to 11, with centres from 1.08 m to 1.92 m.
                const int from = std::max(0, static_cast<int>(std::ceil((edges[i] - _low.x) / Step - 0.5f)));
                const int to = std::min(Wide - 1, static_cast<int>(std::floor((edges[i + 1] - _low.x) / Step - 0.5f)));
                for (int column = from; column <= to; ++column) _parts[std::size_t(row) * Wide + column] = tone;
            }
        }
    }
    /// With rounded ends and corners.
    void Line(const Polyline& line, float half, Tone tone) {
        const auto& points = line.Points();
        for (std::size_t i = 0; i < points.size(); ++i) {
            Polygon round;
            // Sixteen corners, 22.5 degrees apart. The disc also closes the gap that two
            // rectangles leave on the outer side of a bend.
            for (int corner = 0; corner < 16; ++corner) {
                const float angle = static_cast<float>(corner) * 0.3926991f;
                round.push_back(points[i] + Vector2{std::cos(angle), std::sin(angle)} * half);
            }
            Fill(round, tone);
            if (i + 1 == points.size() || points[i] == points[i + 1]) continue;
            const Vector2 side = LeftOf(glm::normalize(points[i + 1] - points[i])) * half;
            Fill({points[i] + side, points[i] - side, points[i + 1] - side, points[i + 1] + side}, tone);
        }
    }
    std::string Png() const {
        std::vector<std::uint8_t> pixels;
        pixels.reserve(std::size_t(Side) * Side * 3);
        for (int row = Side - 1; row >= 0; --row) {  // north is at the top
            for (int column = 0; column < Side; ++column) {
                int sum[3] = {};
                for (int part = 0; part < Fine * Fine; ++part) {
                    // Rows grow northwards: part 5 is one row up and two columns to the right in
                    // its pixel.
                    const Tone& tone =
                        _parts[std::size_t(row * Fine + part / Fine) * Wide + column * Fine + part % Fine];
                    sum[0] += tone.Red;
                    sum[1] += tone.Green;
                    sum[2] += tone.Blue;
                }
                for (int colour : sum) pixels.push_back(static_cast<std::uint8_t>(colour / (Fine * Fine)));
            }
        }
        png_image image{};
        image.version = PNG_IMAGE_VERSION;
        image.width = image.height = Side;
        image.format = PNG_FORMAT_RGB;
        png_alloc_size_t size = 0;
        // Without a buffer libpng only reports the size needed; the second call writes and sets
        // the size really used. A stride of 0 means rows without padding.
        if (png_image_write_to_memory(&image, nullptr, &size, 0, pixels.data(), 0, nullptr) == 0)
            throw Error(std::string("The map can't be written: ") + image.message);
        std::string file(size, '\0');
        if (png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr) == 0)
            throw Error(std::string("The map can't be written: ") + image.message);
        file.resize(size);
        return file;
    }

private:
    static constexpr int Wide = Side * Fine;
    static constexpr float Step = 2 * MapHalfSide / Wide;
    // Floor keeps places south of the picture at negative rows, where a plain cast would round
    // towards 0. Fill clamps the result.
    int RowOf(float y) const { return static_cast<int>(std::floor((y - _low.y) / Step)); }

    Vector2 _low;
    std::vector<Tone> _parts;
};

}  // namespace

std::string MapPictureOf(const Plan& plan) {
    const Vector2 low = plan.Description.Min, high = plan.Description.Max;
    const Vector2 middle = (low + high) * 0.5f;
    Painting painting(middle);
    const float west = middle.x - MapHalfSide, east = middle.x + MapHalfSide, north = middle.y + MapHalfSide;
    // Water is the strip beyond the plan's north edge; if the plan reaches the picture's edge,
    // none of it shows.
    painting.Fill({{west, high.y}, {east, high.y}, {east, north}, {west, north}}, Water);
    for (const Block& block : plan.Blocks.All) {
        if (block.IsOutside) continue;
        const Tone tone = block.Use == BlockUse::Park || block.Use == BlockUse::Garden ? Green
                          : block.Use == BlockUse::Square                              ? Plaza
                                                                                       : Pavements;
        painting.Fill(block.InsideLine(0), tone);
    }
    for (const HousePlot& house : plan.Blocks.Houses) painting.Fill(house.Ground.Corners(), House);
    for (const Plot& plot : plan.Blocks.Reserved) painting.Fill(plot.Corners(), Landmark);
    for (int lanes = 1; lanes <= 3; ++lanes) {  // avenues are drawn on top
        for (const Stretch& stretch : plan.Streets.Stretches) {
            if (stretch.Lanes == lanes) painting.Line(stretch.Line, stretch.Half, lanes > 1 ? Avenue : Road);
        }
    }
    return painting.Png();
}

}  // namespace city
