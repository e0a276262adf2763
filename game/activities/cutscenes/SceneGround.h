#pragma once
#include <utility>
#include <vector>

#include "game/city/crowd/ICityCrowdService.h"
#include "game/units/npc/ClosedGround.h"

namespace game {

/// Where passers-by would stand in a scene: between the camera and what it shows, or among its actors.
class SceneGround final : public ICityCrowdStopArea {
public:
    void AddView(Vector3 eye, Vector3 target, float fieldOfView);  // degrees, vertical
    void AddActor(Vector3 from, Vector3 to);                       // his way
    const std::string& Tag() const override;
    bool Contains(Vector3 position) const override;

private:
    struct Strip {
        Vector3 From, To;
        float FromRadius, ToRadius;  // m
    };
    std::vector<Strip> _strips;
};

/// Passers-by leave it at once, so that it is for the frame of a cut, and stay away for as long as this exists.
class ClearedGround {
public:
    ClearedGround(SceneGround ground, ICityCrowdStopAreaStorage& crowd) : _ground(std::move(ground)) {
        crowd.Clear(_ground);
    }

private:
    SceneGround _ground;
    ClosedGround _closed{[this](Vector3 place) { return _ground.Contains(place); }};
};

}  // namespace game
