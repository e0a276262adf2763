/*
 * Turns the network of streets into blocks and lays out the houses in them. Blocks::Of works in a
 * fixed order: it traces the blocks, gives them a kerb and a use, reserves the ground of the
 * landmarks, lets one Builder place the houses, and finally mixes their shops. A new plot is
 * tested against Reserved and Houses, so whatever is placed first wins. Walks and fronts keep
 * their block on the left, so left leads into the block and right to the street. CloseSlots is a
 * separate step that Of doesn't take.
 */
#include "tools/city/Blocks.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/Assets.h"
#include "game/world/buildings/House.h"
#include "game/world/buildings/HouseStyle.h"

namespace city {
namespace {

constexpr float Corner = 25;       // degrees; a street that bends less counts as straight
constexpr float CornerCut = 1.6f;  // m of kerb, to each side
constexpr float HouseDepth = 14;   // m, like everything below
constexpr float Narrowest = 10, Widest = 17;
constexpr float YardGate = 5, LongSide = 62;
constexpr float SharpCorner = 68;     // degrees; a tower stands there, facing the crossing
constexpr float SmallestBlock = 300;  // m²

float TurnLeft(Vector2 from, Vector2 to) { return -TurnToRight(from, to); }

// Walk number n follows stretch n / 2, backwards if n is odd. Turning left at each crossing brings
// a walk back to where it began, so each direction of a stretch borders exactly one block.
std::vector<Block> FindBlocks(const Streets& streets) {
    const std::size_t count = streets.Stretches.size() * 2;  // each stretch in both directions
    const auto lineOf = [&](std::size_t half) {
        const Polyline& line = streets.Stretches[half / 2].Line;
        return half % 2 == 0 ? line : line.Reversed();
    };
    std::vector<bool> seen(count);
    std::vector<Block> blocks;
    for (std::size_t start = 0; start < count; ++start) {
        std::vector<Side> parts;
        for (std::size_t at = start; !seen[at];) {
            seen[at] = true;
            const Stretch& stretch = streets.Stretches[at / 2];
            parts.push_back({lineOf(at), stretch.Half});
            // At its end, take the sharpest left turn.
            const auto& arms =
                streets.Crossings[static_cast<std::size_t>(at % 2 == 0 ? stretch.To : stretch.From)].Arms;
            // Finds the arm we arrived by. Both ends of a stretch may meet at one crossing, so its
            // number isn't enough: an even walk arrives at the end of the stretch, an odd one at
            // its start.
            std::size_t arm = 0;
            while (arms[arm].Stretch != static_cast<int>(at / 2) || arms[arm].IsStart != (at % 2 == 1)) ++arm;
            // This is the sharpest left only while Arms is sorted by angle around the crossing. At
            // a dead end it is the same arm, and the walk turns back.
            const Arm& next = arms[(arm + arms.size() - 1) % arms.size()];
            at = static_cast<std::size_t>(next.Stretch) * 2 + (next.IsStart ? 0 : 1);
        }
        if (parts.empty()) continue;
        // A change of width also ends a side, because a Side has one Half for its whole length.
        const auto isCorner = [&](std::size_t i) {  // before this part
            const Side &before = parts[(i + parts.size() - 1) % parts.size()], &after = parts[i];
            return before.Half != after.Half || std::abs(TurnLeft(before.Middle.Direction(before.Middle.Length()),
                                                                  after.Middle.Direction(0))) > Corner;
        };
        // Starting at a corner keeps a side from being split where the walk happened to begin. A
        // ring without corners leaves first at parts.size(), which wraps to part 0 and gives one
        // single side.
        std::size_t first = 0;
        while (first < parts.size() && !isCorner(first)) ++first;
        Block block;
        Polygon middle;
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const std::size_t part = (first + i) % parts.size();
            if (i > 0 && !isCorner(part)) {
                block.Sides.back().Middle.Append(parts[part].Middle);
            } else {
                block.Sides.push_back(parts[part]);
            }
            // The last point of a part is the first of the next one, so it is left out.
            middle.insert(middle.end(), parts[part].Middle.Points().begin(), parts[part].Middle.Points().end() - 1);
        }
        // Left turns run round an inner block with a positive area; the walk along the outer rim
        // runs the other way.
        block.IsOutside = AreaOf(middle) < 0;
        blocks.push_back(std::move(block));
    }
    return blocks;
}

Polygon KerbOf(const Block& block) {
    if (block.IsOutside) {
        // Only the first side is used, so the outer streets must form one ring without a corner or
        // a change of width.
        Polygon line = block.Sides[0].Middle.Beside(block.Sides[0].Half).Points();
        line.pop_back();
        return line;
    }
    const std::vector<Polyline> sides = block.Inside(0);
    Polygon kerb;
    for (std::size_t i = 0; i < sides.size(); ++i) {
        const Polyline &side = sides[i], &next = sides[(i + 1) % sides.size()];
        // Inside leaves each side at least 3.7 m long, so 0.5 m or more remains when 1.6 m is cut
        // from both ends.
        const Polyline cut = side.Part(CornerCut, side.Length() - CornerCut);
        kerb.insert(kerb.end(), cut.Points().begin(), cut.Points().end());
        const Vector2 a = cut.Points().back(), b = side.Points().back(), c = next.At(CornerCut);
        // A quadratic curve from a to c, pulled towards b. Shares 0 and 1 are missing because a is
        // already there and c starts the next side. With b at (0, 0), a at (-1.6, 0) and c at (0,
        // 1.6), share 0.2 gives about (-1.02, 0.06).
        for (float share : {0.2f, 0.4f, 0.6f, 0.8f}) kerb.push_back(Lerp(Lerp(a, b, share), Lerp(b, c, share), share));
    }
    return kerb;
}

// One instance serves all blocks, so the random sequence and the count of shops run on from block
// to block. An additional random draw anywhere changes the houses that come after it.
class Builder {
public:
    Builder(const Description& description, Blocks& blocks)
        : _description(description), _blocks(blocks), _random(description.Seed) {}

    void Build(const Block& block) {
        if (block.Use != BlockUse::Houses) return;
        _block = &block;
        std::vector<Polyline> fronts =
            block.IsOutside ? std::vector<Polyline>{block.Sides[0].Middle.Beside(block.Sides[0].Half + Pavement)}
                            : block.Inside(Pavement);
        const std::size_t count = fronts.size();
        // Towers go before everything else, because they need ground at the ends of both fronts.
        for (std::size_t i = 0; i < count && !block.IsOutside; ++i) PointedCorner(fronts[i], fronts[(i + 1) % count]);
        // The houses at the corners come first, and the rows stop short of them.
        std::vector<float> ends(count, 0);
        for (std::size_t i = 0; i < count; ++i) {
            // The angle inside the block: a left turn of 70 degrees makes a corner of 110.
            const float corner = block.IsOutside ? 0
                                                 : 180 - TurnLeft(fronts[(i + count - 1) % count].Direction(1e9f),
                                                                  fronts[i].Direction(0));
            // Without room Try returns 0, and the row then starts right at the corner.
            if (corner > 80 && corner < 115) ends[i] = Try(fronts[i], 0, Width(), true);
        }
        for (std::size_t i = 0; i < count; ++i) Row(fronts[i], ends[i]);
    }

private:
    float Width() { return Narrowest + 1 + static_cast<float>(_random.NextDouble()) * (Widest - Narrowest - 1); }

    // The negative margin lets neighbours share a wall without counting as an overlap.
    bool IsFree(const Plot& plot) const {
        const auto overlaps = [&](const Plot& other) { return plot.Overlaps(other, -0.05f); };
        return std::none_of(_blocks.Reserved.begin(), _blocks.Reserved.end(), overlaps) &&
               std::none_of(_blocks.Houses.begin(), _blocks.Houses.end(),
                            [&](const HousePlot& house) { return overlaps(house.Ground); });
    }
    // On a curve the plot stands on the straight line between both ends, so it is a little
    // narrower than width.
    static Plot PlotAt(const Polyline& front, float from, float width, float depth) {
        const Vector2 a = front.At(from), b = front.At(from + width), along = Normalized(b - a);
        return {(a + b) * 0.5f + LeftOf(along) * (depth / 2), RightOf(along), {Distance(a, b) / 2, depth / 2}};
    }
    /// Builds there if there is room; returns where the next one may start, or where this one would have.
    float Try(const Polyline& front, float from, float width, bool isCorner) {
        // A cosine below 0.995 means a bend of more than about 5.7 degrees. Such houses are
        // shallower, since plots behind an inward bend close in on each other.
        const bool isCurved = Dot(front.Direction(from + 0.1f), front.Direction(from + width - 0.1f)) < 0.995f;
        const Plot plot = PlotAt(front, from, width, isCurved ? 10 : HouseDepth);
        if (!IsFree(plot) || IsOutOfPlace(plot)) return from;
        Put(plot, isCorner);
        return from + width;
    }
    /// Whether it would be outside the invisible walls, on the quay, or on a pavement.
    bool IsOutOfPlace(const Plot& plot) const {
        constexpr float Quay = 62, Side = 42, BesideSide = 8;
        for (Vector2 corner : plot.Corners()) {
            if (corner.x < _description.Min.x - 1 || corner.x > _description.Max.x + 1 ||
                corner.y < _description.Min.y - 1 || corner.y > _description.Max.y)
                return true;
            // In a pointed block the next street is close.
            if (IsInside(_block->Kerb, corner) == _block->IsOutside ||
                DistanceTo(_block->Kerb, corner) < Pavement - 0.4f)
                return true;
        }
        // The quay stays free except at its ends, where a row of houses closes off the city.
        const float toSide = std::min(plot.Middle.x - _description.Min.x, _description.Max.x - plot.Middle.x);
        // A house 50 m from the side must stay 62 m away from Max.y, one 30 m from the side only 8
        // m.
        return _block->IsOutside && plot.Middle.y > _description.Max.y - (toSide > Side ? Quay : BesideSide);
    }

    // The returned reference holds only until the next house is added, which may move the whole
    // list.
    HousePlot& Put(const Plot& plot, bool isCorner) {
        const DistrictDescription& district = _description.DistrictAt(plot.Middle);
        HousePlot house;
        house.Ground = plot;
        house.Seed = static_cast<int>(_blocks.Houses.size()) + 1;
        house.Style =
            district.Houses[static_cast<std::size_t>(_random.Next(0, static_cast<int>(district.Houses.size())))];
        house.Height =
            district.Height.x + static_cast<float>(_random.NextDouble()) * (district.Height.y - district.Height.x);
        house.ShopsRight = isCorner;
        house.FirstShop = _shops;  // continues the count, so neighbours never sell the same
        _shops += game::ShopRow::Along(plot.HalfSize.x * 2).Count;
        // The sun is in the south: anything on that side of a crossing would put all of it in the shade.
        if (isCorner && plot.Forward.y > 0.7f) house.Height = std::min(house.Height, 13.0f);
        static const char* const words[] = {"HOTEL", "BAR", "CINEMA", "MUSIC", "BOOKS"};
        if (isCorner && house.Height > 11 && _random.Next(0, 3) == 0) house.Sign = words[_random.Next(0, 5)];
        _blocks.Houses.push_back(house);
        return _blocks.Houses.back();
    }

    void PointedCorner(const Polyline& side, const Polyline& next) {
        const Vector2 in = side.Direction(1e9f), out = next.Direction(0);
        const float corner = 180 - TurnLeft(in, out);
        if (corner >= SharpCorner || corner <= 0) return;
        constexpr float Wide = 11;
        const Vector2 inwards = Normalized(out - in);
        // How far from the tip the corner is as wide as the tower. At 60 degrees that is 5.5 / tan
        // 30 = 9.5 m, so the middle lies about 15 m inside.
        const float ahead = Wide / 2 / std::tan(corner / 2 / DegreesPerRadian);
        const Plot plot{side.Points().back() + inwards * (ahead + Wide / 2), -inwards, {Wide / 2, Wide / 2}};
        if (!IsFree(plot) || IsOutOfPlace(plot)) return;
        HousePlot& house = Put(plot, false);
        house.Style = "Tower";
        // Replaces the height drawn in Put: a district of up to 20 m gets a tower of 27 m.
        house.Height = _description.DistrictAt(plot.Middle).Height.y * 1.15f + 4;
    }

    void Row(const Polyline& front, float from) {
        // A front of 80 m gets its gate at the first free place from 44 m on; 1e9 means no gate.
        const float gate = front.Length() > LongSide ? front.Length() * 0.55f : 1e9f;
        bool isGateOpen = false;
        for (float at = from; at + Narrowest <= front.Length();) {
            if (!IsFree(PlotAt(front, at, 1, HouseDepth - 1))) {
                at += 0.5f;
                continue;
            }
            if (!isGateOpen && at >= gate) {
                isGateOpen = true;
                at += YardGate;
                continue;
            }
            float free = 0;  // distance to the next obstacle
            // Looking further than the widest house plus the narrowest wouldn't change the choice
            // of width below.
            while (free < Widest + Narrowest && at + free + 1 <= front.Length() &&
                   IsFree(PlotAt(front, at + free, 1, HouseDepth - 1)))
                free += 0.5f;
            float width = Width();
            // If no further house would fit behind this one, it takes all the free space, or half
            // if that is too wide. With a width of 14, 16 m free gives one house of 16, and 22 m
            // free gives 11 and leaves 11 for the next.
            if (free < width + Narrowest) width = free > Widest ? free / 2 : free;
            if (width < Narrowest - 3) {
                at += free + 0.5f;
                continue;
            }
            const float next = Try(front, at, width, false);
            // Try returns the same place when it fails; the half metre keeps the loop moving.
            at = next > at ? next : at + 0.5f;
        }
    }

    const Description& _description;
    Blocks& _blocks;
    RandomGenerator _random;
    int _shops = 0;
    const Block* _block = nullptr;  // the current one
};

/// Where two houses meet, no two shops of the same kind are close together.
void MixShops(std::vector<HousePlot>& houses) {
    const auto& shops = *Assets::Load<game::ShopStyles>("Shops");
    const auto endOf = [](const HousePlot& house, float side) {
        const Plot& plot = house.Ground;
        return plot.Middle + plot.Forward * plot.HalfSize.y + RightOf(plot.Forward) * (plot.HalfSize.x * side);
    };
    /// The kind of a shop, counted from one end.
    const auto kindOf = [&](const HousePlot& house, float side, int from) {
        // Shops are numbered towards the right of Forward, so from that end they are counted
        // backwards.
        const int count = game::ShopRow::Along(house.Ground.HalfSize.x * 2).Count;
        return from < count ? game::ShopOf(house.FirstShop + (side > 0 ? count - 1 - from : from), shops) : nullptr;
    };
    const auto repeats = [&](const HousePlot& house) {
        for (float side : {-1.0f, 1.0f}) {
            for (const HousePlot& other : houses) {
                // Wider than YardGate, so houses on both sides of a gate still count as
                // neighbours.
                constexpr float Gate = 6;  // m, between neighbours
                if (&other == &house || Distance(endOf(house, side), endOf(other, -side)) > Gate) continue;
                for (int i = 0; i < 2; ++i) {
                    for (int k = 0; k < 2; ++k) {
                        const auto* kind = kindOf(house, side, i);
                        if (kind != nullptr && kind == kindOf(other, -side, k)) return true;
                    }
                }
            }
        }
        return false;
    };
    // Moving FirstShop by one shifts the whole row of shops. After 20 tries the house keeps what
    // it has, even if a kind still repeats.
    for (HousePlot& house : houses)
        for (int i = 0; i < 20 && repeats(house); ++i) ++house.FirstShop;
}

}  // namespace

// Moves each side inwards and cuts it where it meets its neighbours. A side that can't be cut is
// dropped and everything is calculated again, as its neighbours now meet each other. With fewer
// than three sides left the result is empty.
std::vector<Polyline> Block::Inside(float depth) const {
    std::vector<Polyline> lines;
    for (const Side& side : Sides) lines.push_back(side.Middle.Beside(side.Half + depth));
    while (lines.size() >= 3) {
        const std::size_t count = lines.size();
        std::vector<float> starts(count, 0), ends(count, 0);
        std::size_t bad = count;
        for (std::size_t i = 0; i < count && bad == count; ++i) {
            const std::size_t next = (i + 1) % count;
            const auto at = MeetingOf(lines[i], lines[next]);
            if (at) {
                // The meeting is given as two distances: x along this line, y along the next.
                ends[i] = at->x;
                starts[next] = at->y;
            } else {
                bad = lines[i].Length() < lines[next].Length() ? i : next;
            }
        }
        // Less than 3.7 m would leave nothing between the two cut corners of the kerb.
        for (std::size_t i = 0; i < count && bad == count; ++i)
            if (ends[i] < starts[i] + 2 * CornerCut + 0.5f) bad = i;
        if (bad == count) {
            std::vector<Polyline> cut;
            for (std::size_t i = 0; i < count; ++i) cut.push_back(lines[i].Part(starts[i], ends[i]));
            return cut;
        }
        lines.erase(lines.begin() + static_cast<std::ptrdiff_t>(bad));
    }
    return {};
}

Polygon Block::InsideLine(float depth) const {
    Polygon line;
    for (const Polyline& side : Inside(depth)) line.insert(line.end(), side.Points().begin(), side.Points().end() - 1);
    // Empty means there is no usable room at this depth.
    if (line.size() < 3 || AreaOf(line) < 40) return {};
    return line;
}

bool Blocks::IsBuilt(Vector2 place, float gap) const {
    return std::any_of(Reserved.begin(), Reserved.end(), [&](const Plot& p) { return p.Contains(place, gap); }) ||
           std::any_of(Houses.begin(), Houses.end(), [&](const HousePlot& h) { return h.Ground.Contains(place, gap); });
}

/// The distance to the next obstacle, if it is equally near along the whole side.
float Blocks::SlotBeside(const Plot& plot, float side) const {
    constexpr float Widest = 1.7f, Step = 0.03f, Edge = 0.5f;  // m
    const Vector2 outwards = RightOf(plot.Forward) * side;
    float narrowest = Widest;
    for (float ahead : {plot.HalfSize.y - Edge, 0.0f, Edge - plot.HalfSize.y}) {
        const Vector2 from = plot.Middle + plot.Forward * ahead + outwards * plot.HalfSize.x;
        // Starts one step out, so that the house doesn't find its own wall.
        float gap = Step;
        while (gap < Widest && !IsBuilt(from + outwards * gap, 0)) gap += Step;
        // One of the three places has nothing near, so this is no slot but an open space.
        if (gap >= Widest) return 0;
        narrowest = std::min(narrowest, gap);
    }
    return narrowest;
}

void Blocks::CloseSlots() {
    for (HousePlot& house : Houses) {
        for (float side : {-1.0f, 1.0f}) {
            Plot& ground = house.Ground;
            const float slot = SlotBeside(ground, side);
            // Half the slot goes into the middle and half into the half width: with 1.2 m this
            // wall moves out by 1.2 and the opposite one stays. Later houses already see the wider
            // plot.
            ground.Middle += RightOf(ground.Forward) * (side * slot / 2);
            ground.HalfSize.x += slot / 2;
        }
    }
}

Blocks Blocks::Of(const Description& description, const Streets& streets) {
    Blocks result;
    result.All = FindBlocks(streets);
    for (Block& block : result.All) {
        block.Kerb = KerbOf(block);
        // An empty kerb from KerbOf is refused here too. The outside is spared the test of its
        // area, which would be negative.
        if (block.Kerb.size() < 3 || (!block.IsOutside && AreaOf(block.Kerb) < SmallestBlock))
            Refuse("the block at " + TextOf(block.Sides[0].Middle.At(0)) + " is too small");
    }
    for (const BlockDescription& wanted : description.Blocks) {
        const auto block = std::find_if(result.All.begin(), result.All.end(),
                                        [&](const Block& b) { return !b.IsOutside && IsInside(b.Kerb, wanted.At); });
        // Refuse must not return, because block is used right after it.
        if (block == result.All.end()) Refuse("there is no block at " + TextOf(wanted.At));
        block->Use = wanted.Use;
    }
    for (const LandmarkDescription& landmark : description.Landmarks) {
        const float yaw = landmark.Yaw / DegreesPerRadian;
        // Yaw 0 faces +y and 90 faces +x. Landmarks without a size reserve nothing.
        if (landmark.Size.x > 0)
            result.Reserved.push_back({landmark.At, {std::sin(yaw), std::cos(yaw)}, landmark.Size * 0.5f});
    }
    if (description.Districts.empty()) Refuse("it has no district");
    // Kerbs, uses and reserved plots must be complete by now, since the builder reads all three.
    Builder builder(description, result);
    for (const Block& block : result.All) builder.Build(block);
    // Has to wait for the last house, as it compares each one with its neighbours on both sides.
    MixShops(result.Houses);
    return result;
}

}  // namespace city
