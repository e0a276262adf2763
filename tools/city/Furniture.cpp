/*
 * Places the things that stand about in the streets, parks, squares, yards and on the quay, and
 * returns them as one flat list of props. Build first marks places that must stay free, then lets
 * one method after another add its things. Put is the usual way in: it tests a circle against
 * taken spots, buildings and the road, and records both the prop and its spot. Earlier things
 * therefore win over later ones, and only ClearAway takes any back. Two seeded random generators
 * make the choices, so the order of draws matters as much as the order of calls.
 */
#include "tools/city/Furniture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/Assets.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/world/buildings/House.h"
#include "game/world/buildings/HouseStyle.h"
#include "game/world/loot/WorldLootSpawnConfigsSet.h"
#include "tools/city/Ground.h"

namespace city {
namespace {

constexpr float LampEvery = 22;  // m

/// The lowest and the highest corner of the box around it.
std::pair<Vector2, Vector2> CornersOf(const Polygon& polygon) {
    // Starts from the first point, so the polygon must not be empty. Park, Square, Yard and Lamps
    // return early for that reason when InsideLine finds no room.
    Vector2 low = polygon[0], high = polygon[0];
    for (Vector2 p : polygon) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low, high};
}

/// Something the residents have set up in their yard. Its parts are placed around its middle: x to the right, y ahead.
struct Corner {
    // A radius of 0 also changes how a part is placed: PutCorner adds it without asking Put, so it
    // takes no spot and other parts may stand on it, as the hoops do on the ball court.
    struct Part {
        const char* Kind;
        Vector2 At;
        float Yaw, Radius;  // degrees; m, 0: flat
    };
    // Holds for a corner that looks along y. PutCorner swaps the two numbers when it turns the
    // corner to look along x.
    Vector2 HalfSize;
    std::vector<Part> Parts;
};

const std::vector<Corner>& CornersOfYards() {
    // The order counts: Green takes the first entry in the west and the second on the other side,
    // and LifeOfYard goes through the list in turn. A new entry in front would change both.
    static const std::vector<Corner> s_corners{// a playground
                                               {{7.5f, 6},
                                                {{"SandPit", {-4, -2.4f}, 0, 2.2f},
                                                 {"Slide", {4.6f, -1.2f}, 180, 1.7f},
                                                 {"Roundabout", {0.6f, -1.6f}, 0, 1.3f},
                                                 {"Swing", {-1.2f, 3.6f}, 0, 2},
                                                 {"Trampoline", {-5.6f, 3.6f}, 0, 0},
                                                 {"Bench", {-7, -2.4f}, 90, 0.7f},
                                                 {"Bench", {-4, -5.4f}, 0, 0.7f},
                                                 {"PicnicTable", {4.6f, 4.2f}, 0, 1.2f},
                                                 {"Bin", {-6.6f, -5}, 0, 0.5f}}},
                                               // a ball court
                                               {{9, 6},
                                                {{"BallCourt", {0, 0}, 0, 0},
                                                 {"Hoop", {-7.3f, 0}, 90, 0.4f},
                                                 {"Hoop", {7.3f, 0}, -90, 0.4f},
                                                 {"Bench", {-2.4f, 5.4f}, 180, 0.7f},
                                                 {"Bench", {2.4f, 5.4f}, 180, 0.7f},
                                                 {"Bicycle", {5.4f, 5.3f}, 90, 0.6f},
                                                 {"Bin", {0, 5.3f}, 0, 0.4f}}},
                                               // a kitchen garden
                                               {{7, 5.5f},
                                                {{"VegetableBed", {-4.6f, -3.4f}, 0, 1},
                                                 {"VegetableBed", {-0.6f, -3.4f}, 0, 1},
                                                 {"VegetableBed", {-4.6f, -0.4f}, 0, 1},
                                                 {"VegetableBed", {-0.6f, -0.4f}, 0, 1},
                                                 {"GardenShed", {4.6f, -3.6f}, 0, 1.6f},
                                                 {"Barrel", {2.7f, -4}, 0, 0.4f},
                                                 {"FlowerBed", {-2.6f, 2.8f}, 0, 1},
                                                 {"PicnicTable", {3.8f, 2.6f}, 90, 1.2f},
                                                 {"Bench", {-5.6f, 3}, 180, 0.7f}}},
                                               // a drying area
                                               {{6.5f, 5.5f},
                                                {{"WashingLine", {-1.4f, -3.2f}, 0, 2.7f},
                                                 {"WashingLine", {-1.4f, 0.2f}, 0, 2.7f},
                                                 {"PicnicTable", {4.6f, -1.6f}, 90, 1.2f},
                                                 {"Bench", {-2, 4.6f}, 180, 0.7f},
                                                 {"Bicycle", {2.2f, 4.6f}, 90, 0.6f},
                                                 {"Planter", {4.6f, 4.4f}, 0, 0.7f}}}};
    return s_corners;
}

// Good for one Build only, since that moves the props out and leaves the taken spots behind. It
// keeps references to the description, streets and blocks, which must outlive it.
class Furnisher {
public:
    // Different factors keep the two sequences apart: seed 1 gives 36 for _random and 60 for
    // _more.
    Furnisher(const Description& description, const Streets& streets, const Blocks& blocks)
        : _description(description),
          _streets(streets),
          _blocks(blocks),
          _random(description.Seed * 31 + 5),
          _more(description.Seed * 57 + 3) {}

    // The order of the calls below decides who gets a contested place, and also which random
    // number each thing draws. Moving a call can therefore rearrange things far away from it.
    std::vector<Prop> Build(const std::vector<Vector2>& spots) {
        // The caller's own places come first, so that nothing is put within 1.6 m of them by Put.
        for (Vector2 spot : spots) _taken.push_back({spot, 1.6f});
        for (const Crossing& crossing : _streets.Crossings)  // traffic lights
            for (const Arm& arm : crossing.Arms)
                _taken.push_back(
                    {crossing.At + arm.Out * (arm.SetBack + 0.3f) + LeftOf(arm.Out) * (arm.Half + 0.6f), 1});
        for (const CarDescription& car : _description.Cars) _taken.push_back({car.At, 4});
        // Missions and loot must be known before the first thing is placed, because IsQuiet,
        // IsOpen and PutCorner only compare with these two lists. An empty list forbids nothing.
        for (const game::MissionConfig* mission : Assets::LoadAll<game::MissionConfig>())
            for (const game::MissionPointConfig& point : mission->Positions.Points)
                _missions.push_back(OnGround(point.position));
        for (const game::WorldLootSpawnConfigs* loot : Assets::LoadAll<game::WorldLootSpawnConfigs>())
            for (const game::MissionPointConfig& point : loot->Points.Points) _loot.push_back(OnGround(point.position));
        BeforeShops();
        Kerbside();
        for (const Block& block : _blocks.All) {
            if (block.Use == BlockUse::Park || block.Use == BlockUse::Garden) Park(block);
            if (block.Use == BlockUse::Square) Square(block);
            // The block around the city has one side that goes all the way round, so its kerb is
            // that street's middle moved by its half width. Its Use is Houses by default, which is
            // why yards and their corners have to exclude it explicitly.
            if (block.IsOutside) {
                Pavement_(block.Sides[0].Middle.Beside(block.Sides[0].Half));
                Quay();
            } else {
                for (const Polyline& side : block.Inside(0)) Pavement_(side);
                if (block.Use == BlockUse::Houses) Yard(block);
            }
        }
        // A second pass, after the yards have their trees and rubbish: ClearAway can only remove
        // what is already there, and a tree placed later could end up in the middle of a
        // playground.
        for (const Block& block : _blocks.All)
            if (block.Use == BlockUse::Houses && !block.IsOutside) LifeOfYard(block);
        // After the corners of the yards, since IsOnTrampoline looks for trampolines among the
        // props placed so far.
        for (const Block& block : _blocks.All) {
            if (block.IsOutside) continue;
            // Yards get a closer grid than parks, 15 m instead of 22, as parks already have lamps
            // along their paths. Squares light themselves.
            if (block.Use == BlockUse::Houses) Lamps(block, 15);
            if (block.Use == BlockUse::Park || block.Use == BlockUse::Garden) Lamps(block, 22);
        }
        BackLanes();
        for (const bool isWest : {true, false}) Green(isWest);
        // Runs after everything else, so that it also catches the containers stacked by Quay,
        // which don't go through Put.
        for (Prop& prop : _props) {  // ships bring them in all colours; the place determines which
            if (prop.Kind != "Container") continue;
            // At (10, 20) and height 0 the sum is 130, and 130 % 3 = 1 makes it blue. One stacked
            // on it at 2.6 m gives 132, remainder 0, and stays a plain Container. No random number
            // is drawn, so colours don't disturb the rest.
            const int color = static_cast<int>(std::abs(prop.At.x * 3 + prop.At.y * 5 + prop.Height)) % 3;
            prop.Kind = color == 0 ? "Container" : color == 1 ? "BlueContainer" : "GreenContainer";
        }
        // A member isn't moved on return by itself; without the move the whole list would be
        // copied.
        return std::move(_props);
    }

private:
    // A circle that is taken. Long things need several of them, as the containers on the quay do.
    struct Spot {
        Vector2 At{0};
        float Radius;
    };
    // Takes one number from _random with each call. One call more or less shifts all that is drawn
    // from _random afterwards, here and through Between.
    float Share() { return static_cast<float>(_random.NextDouble()); }
    float Between(float low, float high) { return low + (high - low) * Share(); }

    // A place is off the road only if some block holds it further than the radius from its kerb;
    // at 0.3 m from the kerb with a radius of 0.35 m it still counts as road. For the outside
    // block the kerb is the inner edge, so being inside the block means being outside that
    // polygon, hence the comparison with IsOutside.
    bool IsOnRoad(Vector2 at, float radius) const {
        return std::none_of(_blocks.All.begin(), _blocks.All.end(), [&](const Block& block) {
            return IsInside(block.Kerb, at) != block.IsOutside && DistanceTo(block.Kerb, at) > radius;
        });
    }
    // Circles may touch but not overlap. Towards the road at most 0.35 m of the radius counts: a
    // tree with a radius of 2 m may stand 0.4 m from the kerb with its crown over the street,
    // while against buildings and other things its full radius applies.
    bool IsFree(Vector2 at, float radius) const {
        const auto isNear = [&](const Spot& spot) { return Distance(spot.At, at) < spot.Radius + radius; };
        return std::none_of(_taken.begin(), _taken.end(), isNear) && !_blocks.IsBuilt(at, radius) &&
               !IsOnRoad(at, std::min(radius, 0.35f));
    }
    /// Whether there is room to walk past it.
    bool IsAlone(Vector2 at, float room) const {
        // Unlike IsFree it looks at taken spots only, so it also works in the middle of a road,
        // where Kerbside needs it.
        return std::none_of(_taken.begin(), _taken.end(),
                            [&](const Spot& spot) { return Distance(spot.At, at) < spot.Radius + room; });
    }
    bool Put(const char* kind, Vector2 at, float yaw, float radius, float scale = 1) {
        return Put(kind, at, yaw, radius, Vector3{scale});
    }
    // Changes nothing when it returns false. The arguments are worked out before the call, so a
    // refused thing has used up its random numbers just like a placed one. The height comes from
    // the hills, which is why things on the road or on top of others can't use it.
    bool Put(const char* kind, Vector2 at, float yaw, float radius, Vector3 scale) {
        if (!IsFree(at, radius)) return false;
        _taken.push_back({at, radius});
        _props.push_back({kind, at, HillAt(_description, at), yaw, scale});
        return true;
    }

    /// From a separate generator: later additions mustn't move the rest.
    float More(float low, float high) { return low + (high - low) * static_cast<float>(_more.NextDouble()); }

    /// Whether no mission uses this place: mission areas must stay as open as they were.
    bool IsQuiet(Vector2 at, float room) const {
        // Measures from the middle of the thing, so callers have to include its size in the room
        // they ask for.
        return std::none_of(_missions.begin(), _missions.end(),
                            [&](Vector2 point) { return Distance(point, at) < room; });
    }

    void BeforeShops() {
        const auto& shops = *Assets::Load<game::ShopStyles>("Shops");
        for (const HousePlot& house : _blocks.Houses) {
            const Plot& plot = house.Ground;
            const Vector2 right = RightOf(plot.Forward);
            // Sets out one row of shops. It takes the middle of the wall, the direction out of it
            // and the direction along it, so the same code serves the front and the right side of
            // a house.
            const auto row = [&](int first, Vector2 wall, Vector2 out, Vector2 along, float width) {
                const game::ShopRow row = game::ShopRow::Along(width);
                for (int i = 0; i < row.Count; ++i) {
                    // A number may have no shop, and a shop may have nothing to put outside; both
                    // leave the place empty.
                    const game::ShopStyle* shop = game::ShopOf(first + i, shops);
                    if (shop == nullptr || shop->Thing.empty()) continue;
                    // Put refuses anything closer to a building than its radius, here 0.5 m. At
                    // 0.55 m a thing just clears the wall of its own shop; a table stands further
                    // out.
                    const float away = shop->Thing == "CafeTable" ? 0.95f : 0.55f;
                    const Vector2 at = wall + out * away + along * row.At(i);
                    if (IsQuiet(at, 2.5f)) Put(shop->Thing.c_str(), at, YawOf(out), 0.5f);
                }
            };
            row(house.FirstShop, plot.Middle + plot.Forward * plot.HalfSize.y, plot.Forward, right,
                plot.HalfSize.x * 2);
            // The side wall is as long as the plot is deep, so x and y change roles. Its direction
            // along is to the right of its direction out, as at the front, and its shops count on
            // from FirstShop + CornerSide.
            if (house.ShopsRight)
                row(house.FirstShop + game::ShopRow::CornerSide, plot.Middle + right * plot.HalfSize.x, right,
                    -plot.Forward, plot.HalfSize.y * 2);
        }
    }

    /// In the lane for parked cars.
    void Kerbside() {
        // Everything here draws from _more alone, so parked things leave the sequence of _random
        // untouched.
        constexpr float FromKerb = 1.35f, Free = 14;  // m; the ends of a street stay free
        for (std::size_t i = 0; i < _streets.Stretches.size(); ++i) {
            const Stretch& stretch = _streets.Stretches[i];
            // The free 14 m start behind the set-back of the crossing at each end. A stretch of
            // 100 m with set-backs of 10 m can be used from 24 to 76 m; on a very short one the
            // range is empty and the loop doesn't run.
            const float from = _streets.ArmOf(static_cast<int>(i), true).SetBack + Free,
                        to = stretch.Line.Length() - _streets.ArmOf(static_cast<int>(i), false).SetBack - Free;
            for (float side : {-1.0f, 1.0f}) {
                const Polyline lane = stretch.Line.Beside(side * (stretch.Half - FromKerb));
                for (float at = from + More(0, 40); at < to; at += More(38, 85)) {
                    // Drawn before the place is tested, so each step uses the same amount of
                    // numbers whether or not something can stand there.
                    const float kind = More(0, 1), yaw = YawOf(lane.Direction(at));
                    const auto put = [&](const char* what, float along, float aside, float turn) {
                        const Vector2 forward = lane.Direction(at);
                        // Goes past Put, which would refuse it for being on the road. The road
                        // lies lower than the pavement by the height of the kerb, hence the
                        // negative height.
                        _props.push_back(
                            {what, lane.At(at + along) + LeftOf(forward) * aside, -KerbHeight, yaw + turn, Vector3{1}});
                    };
                    if (!IsAlone(lane.At(at), 3.2f) || !IsQuiet(lane.At(at), 12)) continue;
                    // One spot stands for the whole group, so the barriers and cones of a building
                    // site don't get in each other's way.
                    _taken.push_back({lane.At(at), 3});
                    if (kind < 0.4f) {
                        put("CoveredCar", 0, 0, 0);
                    } else if (kind < 0.7f) {
                        put("Skip", 0, 0, 0);
                    } else {
                        for (float end : {-2.2f, 2.2f}) put("Barrier", end, 0, 0);
                        // The minus moves the cones 0.9 m towards the middle of the street on both
                        // sides of it.
                        for (float along : {-1.4f, 0.0f, 1.4f}) put("Cone", along, -side * 0.9f, 0);
                    }
                }
            }
        }
    }

    /// Moves heavy things close to the nearest tree: otherwise a car that has left the road could be trapped between
    /// the two.
    static float BesideTree(const std::vector<float>& trees, float at) {
        // For a tree at 21 m, 19 becomes 19.25 and 23 becomes 22.75, while 30 is too far away and
        // stays. Trees come in rising order and the first within 7 m counts, so halfway between
        // two trees 13 m apart the earlier one wins.
        constexpr float Gap = 1.75f, Far = 7;  // m
        for (const float tree : trees) {
            if (std::abs(tree - at) < Far) return tree + (at < tree ? -Gap : Gap);
        }
        return at;
    }
    /// Along a kerb, with the block on its left.
    void Pavement_(const Polyline& kerb) {
        const float length = kerb.Length();
        const auto place = [&](float along, float inwards) {
            return kerb.At(along) + LeftOf(kerb.Direction(along)) * inwards;
        };
        // The block is on the left of the kerb, so the road is always on the right.
        const auto toRoad = [&](float along) { return YawOf(RightOf(kerb.Direction(along))); };
        // One lamp at each corner, then alternating between both sides of the street.
        const Vector2 along = kerb.Direction(0);
        // Both kerbs of a street have their block on the left, so they run in opposite directions:
        // (1, 0) starts at 22 m and (-1, 0) at 14 m, which staggers the lamps. The factor 1.01
        // settles exact diagonals: without it (0.7, -0.7) and its opposite would both give 0 and
        // get the same start.
        const float first = along.x + along.y * 1.01f > 0 ? LampEvery : LampEvery / 2 + 3;
        Put("Lamp", place(3.4f, 0.7f), toRoad(3.4f), 0.3f);
        for (float at = first; at < length - 6; at += LampEvery) Put("Lamp", place(at, 0.7f), toRoad(at), 0.3f);
        // The numbers drawn here are thrown away. The loop only moves _random on, one number a
        // step or three, so the things chosen further down stay where they are; removing it would
        // rearrange them.
        for (float at = 8; at < length - 7; at += 13) {  // a fixed number of draws, so later ones stay the same
            if (Share() < 0.85f) Share(), Share();
        }
        std::vector<float> trees;  // metres along the kerb
        // TreeEvery sets the step and must be above 0, or the loop would never end. The district
        // is looked up at each tree, so a kerb that crosses a border changes its kind of tree on
        // the way.
        for (float at = 8; at < length - 7;) {
            const DistrictDescription& district = _description.DistrictAt(place(at, 0));
            const bool isRound =
                district.Tree.ends_with("Tree") && district.Tree != "SlimTree" && district.Tree != "PalmTree";
            const float scale = isRound ? More(1.15f, 1.45f) : More(0.95f, 1.15f);  // tall enough to walk under
            // About one place in ten stays empty. The floor leaves 0 to 3 quarter turns, so trees
            // of the same kind don't all look alike.
            if (More(0, 1) < 0.9f &&
                Put(district.Tree.c_str(), place(at, 1.15f), toRoad(at) + 90 * std::floor(More(0, 4)), 0.8f, scale)) {
                // Only trees that were really placed count, otherwise BesideTree would move
                // planters next to nothing.
                trees.push_back(at);
            }
            at += district.TreeEvery;
        }
        // Repeated names set how often a thing appears: a bin has three chances in twelve, a
        // hydrant one.
        static constexpr std::array<const char*, 12> things{"Bench",   "Bin",   "Hydrant", "PostBox",
                                                            "Planter", "Bin",   "Bicycle", "PhoneBox",
                                                            "Bollard", "Bench", "Planter", "Bin"};
        for (float at = 5.5f; at < length - 5; at += Between(6, 13)) {
            const char* kind = things[static_cast<std::size_t>(_random.Next(0, static_cast<int>(things.size())))];
            const bool isLow = std::string_view(kind) == "Bench";
            const float along = std::string_view(kind) == "Planter" ? BesideTree(trees, at) : at;
            // A bench is always turned away from the road and draws no number for it; the other
            // things are turned half of the time.
            Put(kind, place(along, isLow ? 1.1f : 0.85f), toRoad(along) + (isLow || Share() < 0.5f ? 180.0f : 0.0f),
                isLow ? 1.0f : 0.7f);
        }
        // In front of shops, where the houses leave enough room.
        for (float at = 9; at < length - 9; at += Between(14, 34))
            if (Share() < 0.3f && IsAlone(place(at, 3.05f), 1.9f))
                Put("CafeTable", place(at, 3.05f), Between(0, 360), 0.62f);
    }

    void Park(const Block& block) {
        const ParkPaths paths = ParkPaths::Of(block, _description);
        // The margin of 5 m keeps the rim of the fountain, 3.6 m from its middle, at least 1.4 m
        // away from the edge of a hill.
        if (!std::any_of(_description.Hills.begin(), _description.Hills.end(),
                         [&](const auto& hill) { return Distance(hill.At, paths.Middle) < hill.Radius + 5; }))
            Put("Fountain", paths.Middle, 0, 3.6f);
        for (const Polyline& way : paths.Ways) {
            // Stops 9 m before the end, so that the flower bed 6 m further on is still beside the
            // path.
            for (float at = 4; at < way.Length() - 9; at += 13) {
                const Vector2 left = LeftOf(way.Direction(at));
                // The steps at 4, 17 and 30 m give 0, 1 and 2, so the lamp changes sides each
                // time. The bench stands on the other side, 4 m further on, and faces the path.
                const float side = static_cast<int>(at / 13) % 2 == 0 ? 1.0f : -1.0f;
                Put("ParkLamp", way.At(at) + left * (side * 2.1f), 0, 0.3f);
                Put("Bench", way.At(at + 4) - left * (side * 2.2f), YawOf(left * side), 1);
                if (Share() < 0.6f) Put("FlowerBed", way.At(at + 6) + left * (side * 2.4f), YawOf(left), 1.1f);
            }
        }
        for (const Polyline& edge : block.Inside(Pavement + 0.6f)) {  // hedges with gates where the paths start
            constexpr float Piece = 2, Long = 3;                      // m: a car crushes one or two
            // Tells whether the edge is clear of paths here, that is, whether a hedge may grow;
            // where it is false a gate remains.
            const auto isOpen = [&](float at) { return !paths.Contains(edge.At(at), 1.6f); };
            for (float at = 0.2f; at + Piece < edge.Length();) {
                // A long piece would cut across a bend, so the edge must have nearly the same
                // direction at both of its ends, within about 2.6 degrees. Start, middle and end
                // must be clear of paths, since a gate could otherwise disappear under the piece.
                const bool isStraight = Dot(edge.Direction(at), edge.Direction(at + Long)) > 0.999f;
                const bool isLong =
                    isStraight && at + Long < edge.Length() && isOpen(at) && isOpen(at + Long / 2) && isOpen(at + Long);
                const float length = isLong ? Long : Piece, middle = at + length / 2;
                if (isOpen(middle))
                    Put("Hedge", edge.At(middle), YawOf(LeftOf(edge.Direction(middle))), 0.4f, {length / 2, 1, 1});
                // Moves on even when nothing was placed, which leaves the opening. The middles of
                // neighbouring pieces are at least 2.02 m apart, more than twice the radius of 0.4
                // m, so they don't refuse each other.
                at += length + 0.02f;
            }
        }
        const Polygon lawn = block.InsideLine(Pavement + 2.5f);
        if (lawn.empty()) return;
        const auto [low, high] = CornersOf(lawn);
        // One try for each 28 m² of lawn: 2800 m² give 100 tries. Fewer things appear, because
        // places outside the lawn, on paths, on hills or already taken are dropped without a new
        // try.
        const int tries = static_cast<int>(AreaOf(lawn) / 28);
        for (int i = 0; i < tries; ++i) {
            const Vector2 at{Between(low.x, high.x), Between(low.y, high.y)};
            if (!IsInside(lawn, at) || paths.Contains(at, 2.2f) || HillAt(_description, at) > 0.05f) continue;
            const float kind = Share();
            if (kind < 0.55f) {
                // The place decides, not a draw: (4, 0) gives 28, which 7 divides, and becomes
                // golden; (10, 3) gives 109, remainder 4, and stays green.
                const bool isGolden = static_cast<int>(at.x * 7 + at.y * 13) % 7 == 0;
                Put(isGolden ? "AutumnTree" : "Tree", at, Between(0, 360), 2.4f, Between(0.8f, 1.25f));
            } else if (kind < 0.7f) {
                Put("Poplar", at, Between(0, 360), 1.3f, Between(0.9f, 1.3f));
            } else {
                Put("Bush", at, Between(0, 360), 1, Between(0.8f, 1.3f));
            }
        }
        for (const HillDescription& hill : _description.Hills) {
            // The hills belong to the whole city, so only those with their middle in this park get
            // benches here.
            if (!IsInside(block.Kerb, hill.At)) continue;
            for (int i = 0; i < 4; ++i) {  // a place with a view of the city
                // Quarter turns: 0 gives (0, 1), 1 gives (1, 0), and so on. Each bench looks
                // outwards from the top.
                const Vector2 out{std::sin(static_cast<float>(i) * 1.5708f), std::cos(static_cast<float>(i) * 1.5708f)};
                Put("Bench", hill.At + out * 1.7f, YawOf(out), 0.7f);
            }
        }
    }

    void Square(const Block& block) {
        const Polygon ground = block.InsideLine(Pavement + 1);
        if (ground.empty()) return;
        const auto [low, high] = CornersOf(ground);
        const Vector2 middle = (low + high) * 0.5f;
        Put("Fountain", middle, 0, 3.7f);
        // A bench follows 4 m behind its tree, enough for the radii of 1.6 and 1 m. Rows whose
        // whole metres divide by three go without.
        for (float y = low.y + 5; y < high.y - 4; y += 10) {
            for (float x : {low.x + 4, low.x + 12, high.x - 12, high.x - 4}) {
                Put("Tree", {x, y}, Between(0, 360), 1.6f, Between(0.9f, 1.1f));
                if (static_cast<int>(y) % 3 != 0) Put("Bench", Vector2{x, y + 4}, x < middle.x ? 90.0f : -90.0f, 1);
            }
        }
        for (int i = 0; i < 8; ++i) {
            // Eighths of a turn, so four lamps and four benches alternate in a ring 8 m from the
            // middle. The 180 degrees turn them towards the fountain, whose radius of 3.7 m leaves
            // room to walk between.
            const float angle = static_cast<float>(i) * 0.7854f;
            const Vector2 out{std::sin(angle), std::cos(angle)};
            Put(i % 2 == 0 ? "ParkLamp" : "Bench", middle + out * 8.0f, YawOf(out) + 180, i % 2 == 0 ? 0.3f : 1.0f);
        }
        // With the middle at 0 the rows are at y = -22 and -16 and the stalls at x = -12, -4, 4
        // and 12. The café tables further down start at the other side of the fountain, from +9.
        for (float y = middle.y - 22; y < middle.y - 10; y += 6) {  // the market
            for (float x = middle.x - 12; x <= middle.x + 12; x += 8) {
                const float kind = Share();
                Put(kind < 0.4f ? "Kiosk" : kind < 0.7f ? "HotDogCart" : "FlowerBed", {x, y}, 180, 1.7f);
                // At 2.9 m the crate clears its stall, as the radii of 1.7 and 0.7 m need 2.4 m,
                // and it is 5.1 m from the next one.
                Put("WoodCrate", {x + 2.9f, y}, Between(-15, 15), 0.7f);
            }
        }
        for (int i = 0; i < 26; ++i)
            Put("CafeTable", {Between(low.x, high.x), Between(middle.y + 9, high.y)}, Between(0, 360), 1.3f);
        for (int i = 0; i < 14; ++i) Put("Planter", {Between(low.x, high.x), Between(low.y, high.y)}, 0, 1);
        for (float y = low.y + 10; y < high.y - 6; y += 15) {  // lights the space between the rows of trees
            // The outer two columns run halfway between the trees at 4 and 12 m from the edge.
            for (float x : {low.x + 8, middle.x - 11, middle.x + 11, high.x - 8})
                if (IsQuiet({x, y}, 2.5f)) Put("ParkLamp", {x, y}, 0, 0.3f);
        }
    }

    void Yard(const Block& block) {
        // The 17 m beyond the pavement are left to the houses. LifeOfYard starts at 15.5 m, so its
        // corners may reach a little further than the trees.
        const Polygon yard = block.InsideLine(Pavement + 17);
        if (yard.empty()) return;
        const auto [low, high] = CornersOf(yard);
        const int tries = static_cast<int>(AreaOf(yard) / 60);
        for (int i = 0; i < tries; ++i) {
            const Vector2 at{Between(low.x, high.x), Between(low.y, high.y)};
            if (!IsInside(yard, at)) continue;
            const float kind = Share();
            if (kind < 0.4f)
                Put("Tree", at, Between(0, 360), 2, Between(0.8f, 1.1f));
            else if (kind < 0.5f)
                Put("Dumpster", at, Between(0, 360), 1.3f);
            else if (kind < 0.6f)
                Put("GarbageBags", at, Between(0, 360), 0.9f);
            else if (kind < 0.75f)
                Put("WoodCrate", at, Between(0, 360), 0.8f);
            else if (kind < 0.85f)
                Put("Barrel", at, 0, 0.6f);
            else
                Put("Bush", at, Between(0, 360), 0.9f);
        }
    }

    /// Trees and rubbish make room for things set up by the residents. Mission areas stay as they are.
    void LifeOfYard(const Block& block) {
        // A yard of 2500 m² may get 3 corners, 2 + 1; from 3300 m² on it is the limit of 4.
        constexpr float Each = 1100;  // m² of yard
        const Polygon yard = block.InsideLine(Pavement + 15.5f);
        if (yard.empty()) return;
        const int most = std::clamp(static_cast<int>(AreaOf(yard) / Each) + 1, 1, 4);
        // The counter moves on after a failure too, so a corner that is too big gives way to the
        // next kind. It isn't reset between blocks, so neighbouring yards begin with different
        // ones. Twice as many tries as corners keep a crowded yard from searching on and on.
        for (int tries = 0, found = 0; found < most && tries < 2 * most; ++tries) {
            const std::vector<Corner>& corners = CornersOfYards();
            if (PutCorner(yard, corners[static_cast<std::size_t>(_corner++) % corners.size()])) ++found;
        }
        // The paths lead to the corners in _lively, so these must be finished first.
        Paths(block, yard);
    }
    /// Paths from the gaps between the houses to everything in the yard.
    void Paths(const Block& block, const Polygon& yard) {
        constexpr float BetweenHouses = 7.5f, ToLawn = 8.6f, Narrowest = 2.5f, Step = 0.5f;  // m
        Vector2 middle{0};
        for (Vector2 corner : yard) middle += corner / static_cast<float>(yard.size());
        float height = 0.002f;  // m; where two paths cross, one is on top
        // This line runs through the houses at half their depth or so, and wherever it isn't built
        // there is a gap between two of them.
        for (const Polyline& side : block.Inside(Pavement + BetweenHouses)) {
            float from = 0;
            for (float at = 0; at <= side.Length(); at += Step) {
                // Keeps walking while the place is free; a built place or the end of the side
                // closes the gap. With houses found at 10 and 14.5 m, from is 10.5, the gap
                // measures 4 m, more than the 3 it needs, and the gate is at 12.5 m.
                if (at + Step <= side.Length() && !_blocks.IsBuilt(side.At(at), 0.3f)) continue;
                if (at - from > Narrowest + Step) {
                    const float gate = (from + at) / 2;
                    PutLampBesideWall(side, from);  // it is dark between the walls
                    const Vector2 inwards = LeftOf(side.Direction(gate));
                    // 7.5 + 8.6 = 16.1 m from the pavement, just beyond the yard's outline at 15.5
                    // m, so the path begins on the lawn.
                    const Vector2 start = side.At(gate) + inwards * ToLawn;
                    const auto* aim = NearestCorner(yard, start);
                    // Without a corner in this yard the path leads to the average of the yard's
                    // own corner points.
                    const Vector2 end = aim == nullptr ? middle : EdgeTowards(start, aim->first, aim->second);
                    // The test one metre further in drops gaps that don't open into the yard, and
                    // paths of up to 3 m are too short to bother. The height grows only with a
                    // path that is laid, so no two in a yard lie at the same level.
                    if (IsInside(yard, start + inwards) && Distance(start, end) > 3) Path(start, end, height += 0.002f);
                }
                from = at + Step;
            }
        }
    }
    /// So close that nobody tries to get through behind it.
    void PutLampBesideWall(const Polyline& side, float at) {
        // The gap was found in steps of half a metre, so the wall can be well behind the given
        // place. Going back in steps of 5 cm finds it more exactly; 0.4 m from there leaves the
        // lamp's radius of 0.3 m just enough room.
        constexpr float Step = 0.05f, Away = 0.4f;  // m
        while (at > 0 && !_blocks.IsBuilt(side.At(at), 0)) at -= Step;
        Put("ParkLamp", side.At(at + Away), 0, 0.3f);
    }
    // Returns null if the yard has no corner. The pointer leads into _lively, so it must not be
    // kept beyond the next PutCorner, which may move the elements.
    const std::pair<Vector2, Vector2>* NearestCorner(const Polygon& yard, Vector2 place) const {
        const std::pair<Vector2, Vector2>* nearest = nullptr;
        for (const auto& corner : _lively) {
            if (!IsInside(yard, corner.first)) continue;
            if (nearest == nullptr || Distance(corner.first, place) < Distance(nearest->first, place))
                nearest = &corner;
        }
        return nearest;
    }
    // Finds where the line from the middle to the given place leaves the box. For the middle (0,
    // 0), half (6, 4) and the place (12, 4) the shares are 0.5 and 1, and the smaller one gives
    // (6, 2). The tiny minimum avoids a division by zero, and the limit of 1 returns a place
    // inside the box unchanged.
    static Vector2 EdgeTowards(Vector2 from, Vector2 middle, Vector2 half) {
        const Vector2 way = from - middle;
        const float share =
            std::min(half.x / std::max(std::abs(way.x), 1e-3f), half.y / std::max(std::abs(way.y), 1e-3f));
        return middle + way * std::min(share, 1.0f);
    }
    // Stretched to its length through the scale. It takes no spot and asks for none, so things may
    // stand on it and paths may cross.
    void Path(Vector2 from, Vector2 to, float height) {
        _props.push_back({"YardPath", (from + to) * 0.5f, height, YawOf(to - from), {1, 1, Distance(from, to)}});
    }
    // Tries both directions on a grid of 2 m and keeps the possible place nearest to the middle of
    // the yard's box. Until one is found nothing is changed, so a failed call leaves no trace.
    bool PutCorner(const Polygon& yard, const Corner& corner) {
        constexpr float Step = 2, FromMission = 4, Gap = 2;  // m
        const auto [low, high] = CornersOf(yard);
        const Vector2 middle = (low + high) * 0.5f;
        std::optional<Vector2> best;
        Vector2 ahead{0, 1};
        for (const Vector2 forward : {Vector2{0, 1}, Vector2{1, 0}}) {
            // Turned by 90 degrees, a playground of 7.5 by 6 m reaches 6 m along x and 7.5 m along
            // y.
            const Vector2 half = forward.y > 0.5f ? corner.HalfSize : Vector2{corner.HalfSize.y, corner.HalfSize.x};
            for (float y = low.y + half.y; y < high.y - half.y; y += Step) {
                for (float x = low.x + half.x; x < high.x - half.x; x += Step) {
                    const Vector2 at{x, y};
                    // The cheap test comes first and spares the others for places that couldn't
                    // win. At equal distance the earlier one stays, so looking along y is
                    // preferred.
                    if (best && Distance(at, middle) >= Distance(*best, middle)) continue;
                    const auto isClear = [&](Vector2 place, float room) {
                        return std::abs(place.x - x) > half.x + room || std::abs(place.y - y) > half.y + room;
                    };
                    // Tests a corner of the box, given by the signs: it has to lie in the yard and
                    // 1 m from any building.
                    const auto isWithin = [&](float right, float up) {
                        return IsInside(yard, at + half * Vector2{right, up}) &&
                               !_blocks.IsBuilt(at + half * Vector2{right, up}, 1);
                    };
                    if (!isWithin(-1, -1) || !isWithin(1, -1) || !isWithin(1, 1) || !isWithin(-1, 1)) continue;
                    if (!std::ranges::all_of(_missions, [&](Vector2 p) { return isClear(p, FromMission); })) continue;
                    // Flat parts may lie under loot, the others would hide it or block the way to
                    // it.
                    if (!std::ranges::all_of(corner.Parts, [&](const Corner::Part& part) {
                            return part.Radius == 0 || IsOpen(PlaceOf(part, at, forward), part.Radius + 0.8f);
                        })) {
                        continue;
                    }
                    // Two boxes are apart as soon as they are apart along one axis, so either
                    // distance is enough.
                    if (!std::ranges::all_of(_lively, [&](const auto& other) {
                            return std::abs(other.first.x - x) > half.x + other.second.x + Gap ||
                                   std::abs(other.first.y - y) > half.y + other.second.y + Gap;
                        })) {
                        continue;
                    }
                    best = at;
                    ahead = forward;
                }
            }
        }
        if (!best) return false;
        const Vector2 half = ahead.y > 0.5f ? corner.HalfSize : Vector2{corner.HalfSize.y, corner.HalfSize.x};
        _lively.emplace_back(*best, half);
        // Must come before the parts, or Put would refuse them where a tree stands. Lamps, benches
        // and the like aren't cleared, so a part can still be refused and is then missing without
        // further notice.
        ClearAway(*best, half + 1.0f);
        for (const Corner::Part& part : corner.Parts) {
            const Vector2 at = PlaceOf(part, *best, ahead);
            const float yaw = YawOf(ahead) + part.Yaw;
            if (part.Radius > 0) {
                Put(part.Kind, at, yaw, part.Radius);
            } else {
                _props.push_back({part.Kind, at, 0, yaw, Vector3{1}});
            }
        }
        return true;
    }
    // Turns the part with its corner. Looking along (1, 0), a part 4.6 m to the right and 1.2 m
    // behind lies 1.2 m back along x and 4.6 m to the side along y.
    static Vector2 PlaceOf(const Corner::Part& part, Vector2 middle, Vector2 ahead) {
        return middle + RightOf(ahead) * part.At.x + ahead * part.At.y;
    }
    bool IsOpen(Vector2 at, float room) const {
        return std::ranges::none_of(_loot, [&](Vector2 place) { return Distance(place, at) < room; });
    }
    void ClearAway(Vector2 middle, Vector2 half) {
        static constexpr std::array<std::string_view, 6> kinds{"Tree",        "Bush",      "Dumpster",
                                                               "GarbageBags", "WoodCrate", "Barrel"};
        // Only the middle of a prop counts, so a tree just outside the box stays even if its crown
        // reaches in.
        std::erase_if(_props, [&](const Prop& prop) {
            const Vector2 way = prop.At - middle;
            if (std::abs(way.x) > half.x || std::abs(way.y) > half.y ||
                std::ranges::find(kinds, prop.Kind) == kinds.end())
                return false;
            // Frees the place as well, otherwise Put would go on refusing it. Put stores the same
            // position in both lists, so an exact comparison finds it.
            std::erase_if(_taken, [&](const Spot& spot) { return spot.At == prop.At; });
            return true;
        });
    }

    /// Between the city's wall and the last houses' backs.
    void BackLanes() {
        constexpr float Every = 17, FromWall = 1.1f;  // m
        const Vector2 low = _description.Min, high = _description.Max;
        static constexpr std::array<const char*, 8> things{"GarbageBags", "Bin",     "WoodCrate", "Bicycle",
                                                           "Barrel",      "Planter", "WoodCrate", "Bin"};
        const auto lane = [&](Vector2 from, Vector2 to, Vector2 inwards) {
            const Vector2 along = Normalized(to - from);
            for (float at = Every / 2; at < Distance(from, to); at += Every) {
                const Vector2 place = from + along * at + inwards * FromWall;
                if (IsQuiet(place, 2.5f)) Put("ParkLamp", place, 0, 0.3f);
                const Vector2 beside = place + along * More(4, 12);
                // The factor just below 8 keeps the index from 0 to 7 even for a draw of 1.
                const char* thing = things[static_cast<std::size_t>(More(0, 1) * 7.99f)];
                if (IsQuiet(beside, 4)) Put(thing, beside, YawOf(along), 0.5f);
            }
        };
        // Three sides only: the fourth, at the highest y, belongs to the quay.
        lane(low, {high.x, low.y}, {0, 1});
        lane(low, {low.x, high.y}, {1, 0});
        lane({high.x, low.y}, high, {-1, 0});
    }

    /// A meeting place for the neighbours: something to do, under trees.
    void Green(bool isWest) {
        constexpr float Every = 6.5f, Shift = 1.5f;  // m
        const Polygon green = GreenBehindHouses(_description, isWest);
        PutCorner(green, CornersOfYards()[isWest ? 0 : 1]);
        // Needed besides the spots, because flat parts such as the ball court take none and a tree
        // could grow through them.
        const auto isTaken = [&](Vector2 at) {
            return std::ranges::any_of(_lively, [&](const auto& corner) {
                const Vector2 way = at - corner.first;
                return std::abs(way.x) < corner.second.x + 1 && std::abs(way.y) < corner.second.y + 1;
            });
        };
        const auto [low, high] = CornersOf(green);
        for (float y = low.y + Every / 2; y < high.y; y += Every) {
            for (float x = low.x + Every / 2; x < high.x; x += Every) {
                // Grid points are 6.5 m apart and move by up to 1.5 m, so neighbours keep at least
                // 3.5 m and the grid still doesn't show.
                const Vector2 at{x + More(-Shift, Shift), y + More(-Shift, Shift)};
                const float kind = More(0, 1), turn = More(0, 360);
                if (!IsInside(green, at) || isTaken(at) || !IsQuiet(at, 6)) continue;
                if (kind < 0.5f) {
                    Put(kind < 0.1f ? "AutumnTree" : "Tree", at, turn, 1.8f, More(0.8f, 1.15f));
                } else if (kind < 0.65f) {
                    Put("Bush", at, turn, 1, More(0.8f, 1.3f));
                } else if (kind < 0.75f) {
                    // Rounds down to a quarter turn: 200 becomes 180.
                    Put("FlowerBed", at, 90 * std::floor(turn / 90), 1.1f);
                } else if (kind < 0.85f) {
                    Put("PicnicTable", at, turn, 1.2f);
                } else {
                    Put("ParkLamp", at, 0, 0.3f);
                }
            }
        }
    }

    bool IsOnTrampoline(Vector2 at) const {
        // A trampoline has radius 0 and takes no spot, so Put alone would let a lamp stand on it.
        constexpr float Room = 2.5f;  // m from its middle
        return std::ranges::any_of(
            _props, [&](const Prop& prop) { return prop.Kind == "Trampoline" && Distance(prop.At, at) < Room; });
    }
    /// Placed last, where there is room: so that people fighting there at night can see each other.
    void Lamps(const Block& block, float every) {
        const Polygon yard = block.InsideLine(Pavement + 8);
        if (yard.empty()) return;
        const auto [low, high] = CornersOf(yard);
        // Put comes last, since it is the only one of the four that changes something.
        const auto hasPut = [&](Vector2 at) {
            return IsInside(yard, at) && IsQuiet(at, 2.5f) && !IsOnTrampoline(at) && Put("ParkLamp", at, 0, 0.3f);
        };
        for (float y = low.y + every / 3; y < high.y; y += every) {
            for (float x = low.x + every / 3; x < high.x; x += every) {
                constexpr float Aside = 3;  // m
                // Stops at the first place that works, so each grid point gets one lamp at most;
                // if all five fail it stays dark there.
                hasPut({x, y}) || hasPut({x + Aside, y}) || hasPut({x, y + Aside}) || hasPut({x - Aside, y}) ||
                    hasPut({x, y - Aside});
            }
        }
    }

    /// Behind the last houses: a small grove, and on the harbour's side goods waiting for a ship.
    void CornersOfTheQuay() {
        const Vector2 low = _description.Min, high = _description.Max;
        constexpr float Wide = 52, Deep = 62;  // m
        for (const bool isHarbour : {true, false}) {
            // With x from -300 to 300 the goods lie between -296 and -248 and the grove between
            // 248 and 296.
            const float from = isHarbour ? low.x + 4 : high.x - Wide, to = from + Wide - 4;
            for (float y = high.y - Deep; y < high.y - 15; y += 6.5f) {
                for (float x = from; x < to; x += 6.5f) {
                    const Vector2 at{x + More(-1.5f, 1.5f), y + More(-1.5f, 1.5f)};
                    const float kind = More(0, 1), turn = More(0, 360);
                    if (!IsQuiet(at, 12)) continue;
                    if (isHarbour) {
                        if (kind < 0.3f) {
                            Put("Container", at, 90, 3.2f);
                        } else {
                            Put(kind < 0.7f ? "WoodCrate" : "Barrel", at, turn, 0.8f);
                        }
                    } else if (kind < 0.45f) {
                        Put("CherryTree", at, turn, 1.6f, More(1.2f, 1.6f));
                    } else if (kind < 0.65f) {
                        Put("Bush", at, turn, 1, More(0.8f, 1.3f));
                    } else if (kind < 0.85f) {
                        // Draws from 0.85 up place nothing, which leaves clearings in the grove.
                        Put("Bench", at, 90 * std::floor(turn / 90), 1);
                    }
                }
            }
        }
    }

    void Quay() {
        const float edge = _description.Max.y, from = _description.Harbour.From, to = _description.Harbour.To;
        const float left = _description.Min.x + 30, right = _description.Max.x - 30;
        for (float x = left; x < right; x += 9) Put("Bollard", {x, edge - 0.7f}, 0, 0.3f);
        for (float x = left; x < right; x += 26) Put("Lamp", {x, edge - 1.6f}, 180, 0.4f);
        for (float x = from; x < to; x += Between(8, 13)) {
            // The rows are 2.55 m apart, just over the 2.5 m that two radii of 1.25 m need; any
            // closer and Put would refuse the second row.
            for (float y : {edge - 9, edge - 11.55f}) {  // no gap between them, in which he would get stuck
                if (Share() < 0.2f || !Put("Container", {x, y}, 90, 1.25f)) continue;
                // The circle from Put covers only the middle of a long container. Two more cover
                // its ends, up to 2.2 + 1.4 = 3.6 m on either side.
                _taken.push_back({{x - 2.2f, y}, 1.4f});
                _taken.push_back({{x + 2.2f, y}, 1.4f});
                // Put would refuse a second one at the same place, so the upper container is added
                // directly.
                if (Share() < 0.35f) _props.push_back({"Container", {x, y}, 2.6f, 90, Vector3{1}});
            }
            for (int i = 0; i < 3; ++i) {
                const char* kind = Share() < 0.5f ? "WoodCrate" : "Barrel";
                // Drawn before the test, so a mission that moves doesn't shift the numbers for
                // everything after it.
                const float along = Between(-4, 4), inland = Between(3, 6.5f), turn = Between(0, 90);
                const Vector2 at{x + along, edge - inland};
                if (IsQuiet(at, 7)) Put(kind, at, turn, 0.7f);
            }
        }
        CornersOfTheQuay();
        // Leaves 20 m beyond the harbour before the promenade with its trees and benches begins.
        for (float x = to + 20; x < right; x += 11) {
            Put("Tree", {x, edge - 6}, Between(0, 360), 1.6f, 0.9f);
            Put("Bench", {x + 5, edge - 3}, 0, 1);
            if (Share() < 0.25f) Put("HotDogCart", {x + 5, edge - 9}, 180, 1.6f);
        }
        // It is dark between the lamps at the railing.
        for (float x = left + 13; x < right; x += 26) Put("ParkLamp", {x, edge - 1.6f}, 0, 0.4f);
    }

    const Description& _description;
    const Streets& _streets;
    const Blocks& _blocks;
    // _random came to its numbers by a fixed order of draws in the older loops of Pavement_, Park,
    // Square, Yard and Quay; what draws from _more can change without moving those.
    RandomGenerator _random, _more;
    // Has no entry for flat parts, paths and stacked containers, so it doesn't mirror _props one
    // to one.
    std::vector<Spot> _taken;
    std::vector<Vector2> _loot;                        // where loot can be picked up
    std::vector<Vector2> _missions;                    // all places that missions use
    std::vector<std::pair<Vector2, Vector2>> _lively;  // corners of yards: middle, and half the size
    int _corner = 0;
    // Build changes the kind of some containers at the very end, so until then all of them are
    // called Container.
    std::vector<Prop> _props;
};

}  // namespace

// The spots are places the caller wants kept clear. The Furnisher is a temporary that lives until
// the list has been handed over.
std::vector<Prop> Furnish(const Description& description, const Streets& streets, const Blocks& blocks,
                          const std::vector<Vector2>& spots) {
    return Furnisher(description, streets, blocks).Build(spots);
}

}  // namespace city
