/*
 * Builds the street network from the described lines. Streets::Of rounds the lines, finds and
 * merges their crossings, cuts the streets there into stretches, and gives each crossing an arm
 * for every stretch end. It then works out how far the arms must keep back from the middle, and
 * checks that enough road is left between them. Crossings, stretches and arms refer to each other
 * by index, so their lists must not be reordered on their own afterwards. A layout that can't work
 * ends in an exception from Refuse.
 */
#include "tools/city/Streets.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"

namespace city {

// Always throws, so the checks below need no return after it.
void Refuse(const std::string& what) { throw Error("The city can't be built: " + what); }
std::string TextOf(Vector2 place) {
    char text[48];
    std::snprintf(text, sizeof text, "(%.0f, %.0f)", place.x, place.y);
    return text;
}

namespace {

constexpr float Same = 8;           // m; crossings closer together than this are merged
constexpr float Sharpest = 35;      // degrees between two streets
constexpr float ShortestRoad = 12;  // m

float HalfOf(int lanes) { return static_cast<float>(lanes + 1) * LaneWidth - 0.6f; }  // one more lane, for parked cars

std::vector<Vector2> FindCrossings(const std::vector<Polyline>& lines, const std::vector<StreetDescription>& streets) {
    std::vector<Vector2> found;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        for (std::size_t k = i + 1; k < lines.size(); ++k) {
            // A street that ends at the middle of another one may miss it by a hair.
            const auto reach = [&](std::size_t which) {
                std::vector<Vector2> points = lines[which].Points();
                if (streets[which].Closed) return points;
                // Lengthens both ends along the street's own direction, just for this search; the
                // lines themselves stay unchanged. A closed street has no ends to lengthen.
                points.front() -= lines[which].Direction(0);
                points.back() += lines[which].Direction(lines[which].Length());
                return points;
            };
            const std::vector<Vector2> a = reach(i), b = reach(k);
            for (std::size_t m = 0; m + 1 < a.size(); ++m) {
                for (std::size_t n = 0; n + 1 < b.size(); ++n) {
                    const auto at = CrossPieces(a[m], a[m + 1], b[n], b[n + 1]);
                    if (!at) continue;
                    const Vector2 place = Lerp(a[m], a[m + 1], at->x);
                    // The first place found stands for later ones within 8 m of it, so the order
                    // of the streets decides which position is kept.
                    if (std::none_of(found.begin(), found.end(), [&](Vector2 f) { return Distance(f, place) < Same; }))
                        found.push_back(place);
                }
            }
        }
    }
    return found;
}

/// Where the kerbs of two streets meet, m from the crossing's middle along the first.
float KerbMeeting(float own, float other, float angle) {
    // At a right angle this is the other street's half width. At 60 degrees with both halves 6 m
    // it is (6 + 3) / 0.866, about 10.4 m. Near a straight line the sine goes to zero and the
    // result would explode, so from about 149 degrees it is 0.
    return angle > 2.6f ? 0 : (other + own * std::cos(angle)) / std::sin(angle);
}

}  // namespace

const Arm& Streets::ArmOf(int stretch, bool isStart) const {
    const Stretch& at = Stretches[static_cast<std::size_t>(stretch)];
    for (const Arm& arm : Crossings[static_cast<std::size_t>(isStart ? at.From : at.To)].Arms)
        if (arm.Stretch == stretch && arm.IsStart == isStart) return arm;
    throw InvalidOperationError("A stretch of street without an end");
}

Streets Streets::Of(const Description& description) {
    Streets result;
    std::vector<Polyline> lines;
    for (const StreetDescription& street : description.Streets) {
        if (street.Line.size() < 2) Refuse(street.Name + " has no line");
        lines.push_back(Polyline::Rounded(street.Line, street.Round, street.Closed));
    }
    for (Vector2 at : FindCrossings(lines, description.Streets)) result.Crossings.push_back({at, {}});

    for (std::size_t i = 0; i < lines.size(); ++i) {
        const StreetDescription& street = description.Streets[i];
        const Polyline& line = lines[i];
        std::vector<std::pair<float, int>> on;
        for (std::size_t c = 0; c < result.Crossings.size(); ++c) {
            float distance = 0;
            const float place = line.Nearest(result.Crossings[c].At, &distance);
            // The same distance as for merging, so a street whose own crossing was merged into a
            // neighbouring one still finds it.
            if (distance < Same) on.emplace_back(place, static_cast<int>(c));
        }
        std::sort(on.begin(), on.end());
        if (on.size() < 2) Refuse(street.Name + " meets fewer than two other streets");
        if (!street.Closed) {
            if (on.front().first > Same) Refuse(street.Name + " ends in nothing at " + TextOf(line.Points().front()));
            if (on.back().first < line.Length() - Same)
                Refuse(street.Name + " ends in nothing at " + TextOf(line.Points().back()));
        }
        // A closed street with 4 crossings gives 4 stretches, the last one leading back to the
        // first crossing; an open one gives 3.
        for (std::size_t k = 0; k + (street.Closed ? 0 : 1) < on.size(); ++k) {
            const bool isLast = k + 1 == on.size();
            const auto [from, first] = on[k];
            const auto [to, second] = on[isLast ? 0 : k + 1];
            // The last stretch of a closed street runs over the line's end, so it is joined from
            // the tail and the beginning.
            Polyline way = isLast ? line.Part(from, line.Length()) : line.Part(from, to);
            if (isLast) way.Append(line.Part(0, to));
            std::vector<Vector2> points = way.Points();
            // Crossings may lie up to 8 m beside the line, so the ends are moved onto them and
            // stretches meet in exactly one point.
            points.front() = result.Crossings[static_cast<std::size_t>(first)].At;
            points.back() = result.Crossings[static_cast<std::size_t>(second)].At;
            result.Stretches.push_back(
                {static_cast<int>(i), first, second, Polyline(std::move(points)), street.Lanes, HalfOf(street.Lanes)});
        }
    }

    for (std::size_t i = 0; i < result.Stretches.size(); ++i) {
        const Stretch& stretch = result.Stretches[i];
        const float ahead = std::min(stretch.Line.Length() / 2, 14.0f);  // how far ahead bends count
        for (bool isStart : {true, false}) {
            Crossing& crossing = result.Crossings[static_cast<std::size_t>(isStart ? stretch.From : stretch.To)];
            // Looks up to 14 m along the street, so a bend near the crossing counts in the arm's
            // direction; on short stretches it looks no further than the middle.
            const Vector2 there = stretch.Line.At(isStart ? ahead : stretch.Line.Length() - ahead);
            crossing.Arms.push_back({static_cast<int>(i), isStart, Normalized(there - crossing.At), stretch.Half, 0});
        }
    }
    for (Crossing& crossing : result.Crossings) {
        auto& arms = crossing.Arms;
        // Sorted by angle around the crossing, so that neighbours in the list are neighbours on
        // the ground. The loop below depends on it.
        std::sort(arms.begin(), arms.end(), [](const Arm& a, const Arm& b) {
            return std::atan2(a.Out.y, a.Out.x) < std::atan2(b.Out.y, b.Out.x);
        });
        if (arms.size() < 3) Refuse("only two streets' ends meet at " + TextOf(crossing.At));
        for (std::size_t i = 0; i < arms.size(); ++i) {
            Arm &arm = arms[i], &next = arms[(i + 1) % arms.size()];
            // Rounding can push the product slightly past 1, where acos gives no number, hence the
            // clamp.
            const float angle = std::acos(Clamp(Dot(arm.Out, next.Out), -1.0f, 1.0f));
            if (angle * DegreesPerRadian < Sharpest) Refuse("two streets meet too sharply at " + TextOf(crossing.At));
            const bool isBeyond = Turn(arm.Out, next.Out) < 0;  // nothing between them: the far side of a T-junction
            if (isBeyond) continue;
            // An arm has a neighbour on either side and keeps the larger of the two demands.
            arm.SetBack = std::max(arm.SetBack, KerbMeeting(arm.Half, next.Half, angle));
            next.SetBack = std::max(next.SetBack, KerbMeeting(next.Half, arm.Half, angle));
        }
        for (Arm& arm : arms) arm.SetBack += 1.6f;
    }
    for (std::size_t i = 0; i < result.Stretches.size(); ++i) {
        const int index = static_cast<int>(i);
        // Needs the finished set-backs, so it comes after the loop over the crossings. A stretch
        // of 50 m with set-backs of 10 m at both ends has 30 m left, less twice LaneEnd.
        const float free = result.Stretches[i].Line.Length() - result.ArmOf(index, true).SetBack -
                           result.ArmOf(index, false).SetBack - 2 * LaneEnd;
        if (free < ShortestRoad)
            Refuse("the road between " + TextOf(result.Stretches[i].Line.Points().front()) + " and " +
                   TextOf(result.Stretches[i].Line.Points().back()) + " is too short");
    }
    return result;
}

}  // namespace city
