#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

struct BaseAIConfigAsset;

struct RoutePoint {
    Vector3 Position{0};
    Vector3 Direction{0};                               // along the path; zero at its end
    float OvertakeZoneLeft = 0, OvertakeZoneRight = 0;  // m available on each side of the line
    float SpeedLimit = 0;                               // m/s
};

/// A line through markers that computer drivers follow.
class AIPath : public Component {
public:
    struct WaypointData {
        Ref<Transform> Point;
        float OvertakeZoneLeft = 0, OvertakeZoneRight = 0;
        float SpeedLimit = 0;
        DESCRIBED(WaypointData)
    };
    bool LoopedPath = true;
    float MaxSpeedLimit = 150;                         // for all waypoints
    const BaseAIConfigAsset* AIConfigAsset = nullptr;  // for drivers without one
    std::vector<WaypointData> Waypoints;               // two or more; moving a marker later has no effect

    static AIPath* FirstPath() { return s_firstPath.Get(); }                     // nullptr: there is none
    float Length() const { return _distances.empty() ? 0 : _distances.back(); }  // m
    RoutePoint GetRoutePoint(float dist) const;                                  // m from its start
    static Vector3 CatmullRom(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t);

protected:
    void OnCreated() override;

private:
    RoutePoint GetRoutePosition(float dist) const;  // without its direction

    static inline Ref<AIPath> s_firstPath;
    std::vector<Vector3> _points;   // a loop repeats its first one at the end
    std::vector<float> _distances;  // m from the start to each point

    DESCRIBED(AIPath)
};

}  // namespace game
