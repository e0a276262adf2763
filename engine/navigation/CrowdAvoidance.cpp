#include "engine/navigation/CrowdAvoidance.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Recycled.h"

namespace engine {
namespace {

struct Agent {
    Vector2 Position{0}, Velocity{0}, Preferred{0};
};
std::optional<CrowdAvoidance::Defaults> defaults;
std::vector<Agent> agents;
bool isActive = false;

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
float Length(Vector2 a) { return std::sqrt(Dot(a, a)); }
constexpr float Tiny = 1e-5f;

/// Velocities to the left of the line avoid the collision.
struct Limit {
    Vector2 Point{0}, Direction{0};
    float Violation(Vector2 velocity) const { return Cross(Direction, Point - velocity); }
};

/// The best velocity on one limit that also keeps the limits before it. False: there is none.
bool BestOnLimit(const ShortList<Limit>& limits, std::size_t index, float maxSpeed, Vector2 wanted, bool asDirection,
                 Vector2& result) {
    const Limit& line = limits[index];
    const float along = Dot(line.Point, line.Direction);
    const float rest = along * along + maxSpeed * maxSpeed - Dot(line.Point, line.Point);
    if (rest < 0) return false;
    float low = -along - std::sqrt(rest), high = -along + std::sqrt(rest);
    for (std::size_t i = 0; i < index; ++i) {
        const float slant = Cross(line.Direction, limits[i].Direction);
        const float distance = Cross(limits[i].Direction, line.Point - limits[i].Point);
        if (std::abs(slant) <= Tiny) {
            if (distance < 0) return false;
            continue;
        }
        const float at = distance / slant;
        if (slant >= 0)
            high = std::min(high, at);
        else
            low = std::max(low, at);
        if (low > high) return false;
    }
    float at;
    if (asDirection)
        at = Dot(wanted, line.Direction) > 0 ? high : low;
    else
        at = std::clamp(Dot(line.Direction, wanted - line.Point), low, high);
    result = line.Point + line.Direction * at;
    return true;
}

/// The velocity nearest to the wanted one within all limits. Returns the first limit that can't be kept, or the number
/// of limits.
std::size_t Best(const ShortList<Limit>& limits, float maxSpeed, Vector2 wanted, bool asDirection, Vector2& result) {
    const float speed = Length(wanted);
    result = asDirection ? wanted * maxSpeed : speed > maxSpeed ? wanted * (maxSpeed / speed) : wanted;
    for (std::size_t i = 0; i < limits.size(); ++i)
        if (limits[i].Violation(result) > 0) {
            const Vector2 before = result;
            if (!BestOnLimit(limits, i, maxSpeed, wanted, asDirection, result)) {
                result = before;
                return i;
            }
        }
    return limits.size();
}

/// If it is too crowded to keep all limits: the velocity that breaks the worst of them least.
void LeastBad(const ShortList<Limit>& limits, std::size_t from, float maxSpeed, Vector2& result) {
    float worst = 0;
    for (std::size_t i = from; i < limits.size(); ++i) {
        if (limits[i].Violation(result) <= worst) continue;
        ShortList<Limit> shared;
        for (std::size_t k = 0; k < i; ++k) {
            Limit line;
            const float slant = Cross(limits[i].Direction, limits[k].Direction);
            if (std::abs(slant) <= Tiny) {
                if (Dot(limits[i].Direction, limits[k].Direction) > 0) continue;
                line.Point = (limits[i].Point + limits[k].Point) * 0.5f;
            } else {
                line.Point =
                    limits[i].Point +
                    limits[i].Direction * (Cross(limits[k].Direction, limits[i].Point - limits[k].Point) / slant);
            }
            line.Direction = limits[k].Direction - limits[i].Direction;
            line.Direction /= std::max(Length(line.Direction), Tiny);
            shared.push_back(line);
        }
        const Vector2 before = result;
        if (Best(shared, maxSpeed, {-limits[i].Direction.y, limits[i].Direction.x}, true, result) < shared.size())
            result = before;
        worst = limits[i].Violation(result);
    }
}

/// This agent's half of the change in velocity that keeps the two apart for the time horizon.
Limit LimitFrom(const Agent& own, const Agent& other, float seconds) {
    const Vector2 way = other.Position - own.Position, closing = own.Velocity - other.Velocity;
    const float distance = Dot(way, way), reach = 2 * defaults->Radius;
    Limit limit;
    Vector2 change{0};
    const float horizon = distance > reach * reach ? defaults->TimeHorizon : seconds;
    const Vector2 fromCircle = closing - way / horizon;
    const float size = Length(fromCircle), along = Dot(fromCircle, way);
    if (distance <= reach * reach || (along < 0 && along * along > reach * reach * size * size)) {
        const Vector2 out = size > Tiny ? fromCircle / size : Vector2{1, 0};
        limit.Direction = {out.y, -out.x};
        change = out * (reach / horizon - size);
    } else {
        const float leg = std::sqrt(distance - reach * reach);
        if (Cross(way, fromCircle) > 0)
            limit.Direction = Vector2{way.x * leg - way.y * reach, way.x * reach + way.y * leg} / distance;
        else
            limit.Direction = -Vector2{way.x * leg + way.y * reach, -way.x * reach + way.y * leg} / distance;
        change = limit.Direction * Dot(closing, limit.Direction) - closing;
    }
    limit.Point = own.Velocity + change * 0.5f;
    return limit;
}

Agent& At(int agent) {
    if (agent < 0 || static_cast<std::size_t>(agent) >= agents.size())
        throw ArgumentOutOfRangeError("There is no such agent");
    return agents[static_cast<std::size_t>(agent)];
}

}  // namespace

void CrowdAvoidance::SetDefaults(const Defaults& values) { defaults = values; }

int CrowdAvoidance::AddAgent(Vector2 position) {
    if (!defaults) throw InvalidOperationError("Crowd avoidance has no defaults yet");
    agents.push_back({position, defaults->Velocity, {0, 0}});
    return static_cast<int>(agents.size()) - 1;
}
Vector2 CrowdAvoidance::Position(int agent) { return At(agent).Position; }
void CrowdAvoidance::SetPosition(int agent, Vector2 position) { At(agent).Position = position; }
Vector2 CrowdAvoidance::Velocity(int agent) { return At(agent).Velocity; }
void CrowdAvoidance::SetVelocity(int agent, Vector2 velocity) { At(agent).Velocity = velocity; }
void CrowdAvoidance::SetPreferredVelocity(int agent, Vector2 velocity) { At(agent).Preferred = velocity; }

void CrowdAvoidance::Step(float seconds) {
    if (!defaults || !isActive || seconds <= 0) return;
    ShortList<Vector2> next(agents.size());
    ShortList<std::pair<float, std::size_t>> near;
    ShortList<Limit> limits;
    const float reach = defaults->NeighbourDistance;
    const auto most = static_cast<std::size_t>(std::max(defaults->MaxNeighbours, 0));
    ShortList<std::pair<float, std::size_t>> inRow;  // sorted by x, so neighbours are next to each other
    for (std::size_t i = 0; i < agents.size(); ++i) inRow.emplace_back(agents[i].Position.x, i);
    std::sort(inRow.begin(), inRow.end());
    std::size_t first = 0;
    for (const auto& [x, i] : inRow) {
        near.clear();
        while (inRow[first].first <= x - reach) ++first;
        for (std::size_t k = first; most > 0 && k < inRow.size() && inRow[k].first < x + reach; ++k) {
            const std::size_t other = inRow[k].second;
            const Vector2 way = agents[other].Position - agents[i].Position;
            const std::pair neighbour{Dot(way, way), other};
            if (other == i || neighbour.first >= reach * reach) continue;
            if (near.size() == most) {
                if (near.back() < neighbour) continue;
                near.pop_back();
            }
            near.insert(std::lower_bound(near.begin(), near.end(), neighbour), neighbour);
            // Agents out of play are all kept in one place: there, the first ones found are as near as any.
            if (near.size() == most && near.back().first == 0) break;
        }
        limits.clear();
        for (const auto& [distance, other] : near) limits.push_back(LimitFrom(agents[i], agents[other], seconds));
        const std::size_t kept = Best(limits, defaults->MaxSpeed, agents[i].Preferred, false, next[i]);
        if (kept < limits.size()) LeastBad(limits, kept, defaults->MaxSpeed, next[i]);
    }
    for (std::size_t i = 0; i < agents.size(); ++i) {
        agents[i].Velocity = next[i];
        agents[i].Position += next[i] * seconds;
    }
}

bool CrowdAvoidance::IsActive() { return isActive; }
void CrowdAvoidance::SetActive(bool active) { isActive = active; }
bool CrowdAvoidance::IsCleared() { return agents.empty(); }
void CrowdAvoidance::Clear() {
    agents.clear();
    isActive = false;
}

}  // namespace engine
