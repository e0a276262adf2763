#pragma once
#include <utility>
#include <vector>

#include "game/city/crowd/ICityCrowdService.h"
#include "game/units/npc/ClosedGround.h"

namespace game {

/// Where passers-by would be in the way of a scene: between the camera and what it shows, or among the actors.
class SceneGround final : public ICityCrowdStopArea {
public:
    void AddView(Vector3 eye, Vector3 target, float fieldOfView);  // degrees, vertical
    void AddActor(Vector3 from, Vector3 to);                       // the actor's path
    const std::string& Tag() const override;
    bool Contains(Vector3 position) const override;

private:
    struct Strip {
        Vector3 From, To;
        float FromRadius, ToRadius;  // m
    };
    std::vector<Strip> _strips;
};

/// Passers-by leave the ground at once, as the camera cuts in the same frame. They stay away while this object exists.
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
