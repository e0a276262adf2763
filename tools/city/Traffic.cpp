#include "tools/city/Traffic.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace city {
namespace {

using game::Intersection;
using game::LaneConnection;
using game::Road;

constexpr float Straight = 40;       // degrees; a smaller turn counts as going straight on
constexpr float TurnRound = 150;     // degrees; nobody turns more sharply
constexpr float CarWidth = 2.6f;     // m; cars on paths closer than this would collide
constexpr float Outwards = 3.5f;     // m by which a right turn swings out …
constexpr float FartherOut = 4.0f;   // … where five streets meet, as there the kerb reaches farther in
constexpr float Sharp = 110;         // degrees; at large crossings nobody turns more sharply if he can go elsewhere
constexpr float HeightRange = 0.5f;  // m, around the height at which simple cars ride well
constexpr float CarHeight = 3.42f;

Vector3 OnRoad(Vector2 v, float height) { return {v.x, height, v.y}; }

Road RoadOf(const Streets& streets, int index, float height) {
    const Stretch& stretch = streets.Stretches[static_cast<std::size_t>(index)];
    const Polyline line = stretch.Line.Part(streets.ArmOf(index, true).SetBack + LaneEnd,
                                            stretch.Line.Length() - streets.ArmOf(index, false).SetBack - LaneEnd);
    bool isCurved = false;
    for (float at = 0; at < line.Length(); at += 3)
        isCurved = isCurved || Dot(line.Direction(at), line.Direction(0)) < 0.9995f;
    const int steps = std::max(static_cast<int>(std::ceil(line.Length() / (isCurved ? 6 : 20))), 1);
    Road road;
    road.laneWidth = LaneWidth;
    road.forwardLanes = road.backwardLanes = stretch.Lanes;
    for (int i = 0; i <= steps; ++i) {
        game::RoadPoint point;
        point.position = OnRoad(line.At(line.Length() * static_cast<float>(i) / static_cast<float>(steps)), height);
        point.hasForwardRoadSide = point.hasBackwardRoadSide = i > 0 && i < steps;
        road.points.push_back(point);
    }
    road.CalculateDistanceAndDirections();
    road.Initialize();
    return road;
}

struct Turning {
    LaneConnection Way;
    int FromArm, ToArm;
    float Angle;  // degrees to the right
    std::vector<Vector2> Line;
};

class CrossingPlan {
public:
    CrossingPlan(const Streets& streets, const std::vector<Road>& roads, int index)
        : _crossing(streets.Crossings[static_cast<std::size_t>(index)]), _streets(streets), _roads(roads) {}

    std::vector<Turning> Build() {
        const int count = static_cast<int>(_crossing.Arms.size());
        for (int from = 0; from < count; ++from) {
            for (int to = 0; to < count; ++to) {
                const float angle = Angle(from, to);
                const int out = Lanes(from), in = Lanes(to);
                if (from == to || std::abs(angle) > TurnRound) continue;
                if (std::abs(angle) <= Straight) {
                    for (int lane = 0; lane < std::max(out, in); ++lane)
                        Join(from, to, std::min(lane, out - 1), std::min(lane, in - 1));
                } else if (angle > 0) {
                    Join(from, to, out - 1, in - 1);
                } else {
                    Join(from, to, 0, 0);
                }
            }
        }
        // A lane without a turning takes the turn on its side, and so does one that nothing leads into.
        for (int arm = 0; arm < count; ++arm) {
            for (int lane = 0; lane < Lanes(arm); ++lane) {
                const auto uses = [&](bool leaves) {
                    return std::any_of(_turnings.begin(), _turnings.end(), [&](const Turning& t) {
                        return leaves ? t.FromArm == arm && t.Way.outLaneIndex == lane
                                      : t.ToArm == arm && t.Way.inLaneIndex == lane;
                    });
                };
                for (bool leaves : {true, false}) {
                    if (uses(leaves)) continue;
                    int best = -1;
                    float bestAngle = 1000;
                    for (int other = 0; other < count; ++other) {
                        if (other == arm) continue;
                        const float angle = leaves ? Angle(arm, other) : Angle(other, arm);
                        if (std::abs(angle) > TurnRound) continue;
                        const float rank = lane == 0 && Lanes(arm) > 1 ? angle : -angle;  // the inner lane turns left
                        if (rank < bestAngle) best = other, bestAngle = rank;
                    }
                    if (best < 0) continue;
                    const int last = Lanes(best) - 1;
                    if (leaves) Join(arm, best, lane, std::min(lane, last));
                    if (!leaves) Join(best, arm, std::min(lane, last), lane);
                }
            }
        }
        return std::move(_turnings);
    }

private:
    const Arm& At(int arm) const { return _crossing.Arms[static_cast<std::size_t>(arm)]; }
    int Lanes(int arm) const { return _streets.Stretches[static_cast<std::size_t>(At(arm).Stretch)].Lanes; }
    float Angle(int from, int to) const { return TurnToRight(-At(from).Out, At(to).Out); }

    void Join(int from, int to, int outLane, int inLane) {
        const Arm &left = At(from), &entered = At(to);
        const Road &out = _roads[static_cast<std::size_t>(left.Stretch)],
                   &in = _roads[static_cast<std::size_t>(entered.Stretch)];
        const Vector3 start = out.GetOutPosition(left.IsStart, outLane),
                      end = in.GetInPosition(entered.IsStart, inLane);
        const Vector2 a = OnGround(start), b = OnGround(end), u = OnGround(out.GetCapDirection(left.IsStart)),
                      v = -OnGround(in.GetCapDirection(entered.IsStart));
        // The path bends where the lines of both lanes meet. Nearly parallel ones meet far away.
        const float cross = Turn(u, v);
        Vector2 bend = (a + b) * 0.5f;
        if (std::abs(cross) > 0.2f) {
            const float ahead = Turn(b - a, v) / cross;
            if (ahead > 0 && ahead < Distance(a, b) * 1.5f) bend = a + u * ahead;
        }
        // Right turns keep clear of the kerb, as the rear wheels cut the corner.
        const float angle = Angle(from, to);
        const float outwards = _crossing.Arms.size() > 4 ? FartherOut : Outwards;
        if (angle > 15 && angle < 100) bend += Normalized(bend - (a + b) * 0.5f) * outwards;
        Turning turning{
            LaneConnection(_roads, left.Stretch, entered.Stretch, outLane, inLane, {bend.x, start.y, bend.y}),
            from,
            to,
            angle,
            {}};
        if (turning.Way.outRoadFirstPointConnected != left.IsStart ||
            turning.Way.inRoadFirstPointConnected != entered.IsStart)
            Refuse("a way over the crossing at " + TextOf(_crossing.At) + " joins the wrong ends");
        for (int i = 0; i <= 20; ++i)
            turning.Line.push_back(OnGround(turning.Way.GetPositionOnConnection(static_cast<float>(i) / 20)));
        _turnings.push_back(std::move(turning));
    }

    const Crossing& _crossing;
    const Streets& _streets;
    const std::vector<Road>& _roads;
    std::vector<Turning> _turnings;
};

bool Clash(const Turning& a, const Turning& b) {
    if (a.FromArm == b.FromArm) return false;
    return std::any_of(a.Line.begin(), a.Line.end(), [&](Vector2 p) {
        return std::any_of(b.Line.begin(), b.Line.end(), [&](Vector2 q) { return Distance(p, q) < CarWidth; });
    });
}

/// The arms that have green together, one bit each: the split with the fewest conflicting paths.
unsigned GroupsOf(const Crossing& crossing, const std::vector<Turning>& turnings) {
    const unsigned count = static_cast<unsigned>(crossing.Arms.size());
    unsigned best = 1;
    float bestCost = 1e9f;
    std::vector<std::array<int, 2>> clashes;
    for (std::size_t i = 0; i < turnings.size(); ++i)
        for (std::size_t k = i + 1; k < turnings.size(); ++k)
            if (Clash(turnings[i], turnings[k])) clashes.push_back({turnings[i].FromArm, turnings[k].FromArm});
    for (unsigned split = 1; split + 1 < 1u << count; split += 2) {  // the first arm is always in the first group
        float cost = 0;
        const auto together = [&](int a, int b) { return (split >> a & 1u) == (split >> b & 1u); };
        for (const auto& [a, b] : clashes) cost += together(a, b) ? 1.0f : 0.0f;
        for (int a = 0; a < static_cast<int>(count); ++a)  // if equal, prefers opposite streets together
            for (int b = a + 1; b < static_cast<int>(count); ++b)
                if (together(a, b))
                    cost += 0.01f * (1 + Dot(crossing.Arms[static_cast<std::size_t>(a)].Out,
                                             crossing.Arms[static_cast<std::size_t>(b)].Out));
        if (cost < bestCost) best = split, bestCost = cost;
    }
    return best;
}

/// Whether every direction of every road can be reached from every other.
bool IsConnected(const Traffic& traffic) {
    const std::size_t count = traffic.Roads.size() * 2;
    for (bool forwards : {true, false}) {
        std::vector<std::vector<std::size_t>> next(count);
        for (const Intersection& intersection : traffic.Intersections) {
            for (const LaneConnection& way : intersection.connections) {
                if (!way.isActive) continue;
                const auto from =
                    static_cast<std::size_t>(way.outRoadIndex) * 2 + (way.outRoadFirstPointConnected ? 0 : 1);
                const auto to = static_cast<std::size_t>(way.inRoadIndex) * 2 + (way.inRoadFirstPointConnected ? 1 : 0);
                next[forwards ? from : to].push_back(forwards ? to : from);
            }
        }
        std::vector<bool> seen(count);
        std::vector<std::size_t> open{0};
        seen[0] = true;
        std::size_t reached = 1;
        while (!open.empty()) {
            const std::size_t at = open.back();
            open.pop_back();
            for (std::size_t to : next[at])
                if (!seen[to]) seen[to] = true, ++reached, open.push_back(to);
        }
        if (reached < count) return false;
    }
    return true;
}

/// Removes turnings from one crossing. With only two lights, nobody may turn left across a stream that has green.
class TurningFilter {
public:
    TurningFilter(Traffic& traffic, std::size_t crossing, const std::vector<Turning>& turnings, unsigned groups)
        : _traffic(traffic), _ways(traffic.Intersections[crossing].connections), _turnings(turnings), _groups(groups) {}

    void DropSharpTurns() {
        for (std::size_t k = 0; k < _turnings.size(); ++k)
            if (std::abs(_turnings[k].Angle) > Sharp) TryToDrop(k);
    }
    void DropLeftTurnsThatClash() {
        for (std::size_t k = 0; k < _turnings.size(); ++k)
            if (_turnings[k].Angle < -20 && CountClashes(k) > 0) TryToDrop(k);
    }
    /// Removes the turning with the most conflicts, one at a time.
    void DropAllThatClash() {
        for (std::vector<std::size_t> kept;;) {
            std::size_t worst = 0;
            int most = 0;
            for (std::size_t k = 0; k < _turnings.size(); ++k) {
                if (!_ways[k].isActive || std::ranges::find(kept, k) != kept.end() || CountClashes(k) <= most) continue;
                worst = k;
                most = CountClashes(k);
            }
            if (most == 0) return;
            if (!TryToDrop(worst)) kept.push_back(worst);
        }
    }

private:
    /// The number of turnings it conflicts with that have green at the same time.
    int CountClashes(std::size_t k) const {
        const Turning& turning = _turnings[k];
        int count = 0;
        for (std::size_t m = 0; m < _turnings.size(); ++m) {
            const Turning& other = _turnings[m];
            const bool together = (_groups >> turning.FromArm & 1u) == (_groups >> other.FromArm & 1u);
            count += m != k && _ways[m].isActive && together && Clash(turning, other) ? 1 : 0;
        }
        return count;
    }
    /// False: without it a lane would have no way in or out, or a road would become unreachable.
    bool TryToDrop(std::size_t k) {
        bool hasOther = false, isOtherEntered = false;
        const Turning& turning = _turnings[k];
        for (std::size_t m = 0; m < _turnings.size(); ++m) {
            const Turning& other = _turnings[m];
            if (m == k || !_ways[m].isActive) continue;
            hasOther =
                hasOther || (other.FromArm == turning.FromArm && other.Way.outLaneIndex == turning.Way.outLaneIndex);
            isOtherEntered =
                isOtherEntered || (other.ToArm == turning.ToArm && other.Way.inLaneIndex == turning.Way.inLaneIndex);
        }
        if (!_ways[k].isActive || !hasOther || !isOtherEntered) return false;
        _ways[k].isActive = false;
        if (IsConnected(_traffic)) return ++_traffic.DroppedTurns > 0;
        _ways[k].isActive = true;
        return false;
    }

    Traffic& _traffic;
    std::vector<LaneConnection>& _ways;
    const std::vector<Turning>& _turnings;
    unsigned _groups;
};

void RefuseDeadLanes(const Traffic& traffic, const Streets& streets) {
    for (std::size_t i = 0; i < traffic.Intersections.size(); ++i) {
        const auto& ways = traffic.Intersections[i].connections;
        for (const game::RoadData& end : traffic.Intersections[i].connectedRoads) {
            const Road& road = traffic.Roads[static_cast<std::size_t>(end.roadIndex)];
            for (int lane = 0; lane < road.GetLaneOutCount(end.firstPointConnected); ++lane) {
                const bool isLeft = std::ranges::any_of(ways, [&](const LaneConnection& way) {
                    return way.outRoadIndex == end.roadIndex && way.outLaneIndex == lane &&
                           way.outRoadFirstPointConnected == end.firstPointConnected;
                });
                const bool isEntered = std::ranges::any_of(ways, [&](const LaneConnection& way) {
                    return way.inRoadIndex == end.roadIndex && way.inLaneIndex == lane &&
                           way.inRoadFirstPointConnected == end.firstPointConnected;
                });
                if (!isLeft) Refuse("a lane has no way on at " + TextOf(streets.Crossings[i].At));
                if (!isEntered) Refuse("a lane can't be entered at " + TextOf(streets.Crossings[i].At));
            }
        }
    }
}

}  // namespace

Traffic Traffic::Of(const Streets& streets, float height) {
    if (std::abs(height - CarHeight) > HeightRange) Refuse("cars can't ride at this height");
    Traffic result;
    for (std::size_t i = 0; i < streets.Stretches.size(); ++i)
        result.Roads.push_back(RoadOf(streets, static_cast<int>(i), height));

    std::vector<std::vector<Turning>> turnings;
    std::vector<unsigned> groups;
    for (std::size_t i = 0; i < streets.Crossings.size(); ++i) {
        const Crossing& crossing = streets.Crossings[i];
        turnings.push_back(CrossingPlan(streets, result.Roads, static_cast<int>(i)).Build());
        groups.push_back(GroupsOf(crossing, turnings[i]));
        Intersection intersection;
        intersection.position = OnRoad(crossing.At, height);
        intersection.radius = 0;
        for (std::size_t k = 0; k < crossing.Arms.size(); ++k) {
            const Arm& arm = crossing.Arms[k];
            intersection.connectedRoads.push_back({arm.Stretch, arm.IsStart});
            intersection.radius = std::max(intersection.radius, arm.SetBack + LaneEnd);
            result.Signals.push_back({static_cast<int>(i), static_cast<int>(k), (groups[i] >> k & 1u) != 0});
        }
        for (const Turning& turning : turnings[i]) intersection.connections.push_back(turning.Way);
        result.Intersections.push_back(std::move(intersection));
    }
    if (!IsConnected(result)) Refuse("some roads can't be reached from others");

    for (std::size_t i = 0; i < turnings.size(); ++i) {
        const std::size_t arms = streets.Crossings[i].Arms.size();
        if (arms < 4) continue;  // T-junctions keep their turnings, or side streets would empty
        TurningFilter filter(result, i, turnings[i], groups[i]);
        filter.DropSharpTurns();
        filter.DropLeftTurnsThatClash();
        if (arms > 4) filter.DropAllThatClash();
    }
    for (Intersection& intersection : result.Intersections) {
        std::erase_if(intersection.connections, [](const LaneConnection& way) { return !way.isActive; });
    }
    RefuseDeadLanes(result, streets);
    return result;
}

}  // namespace city
