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
    bool Contains(Vector3 position) const override { return IsWithin(0, position); }
    bool IsWithin(float distance, Vector3 position) const;  // m, from its edge

private:
    struct Strip {
        Vector3 From, To;
        float FromRadius, ToRadius;  // m
    };
    std::vector<Strip> _strips;
};

/// As the camera cuts in the same frame, passers-by leave the ground at once, and whatever was knocked over there
/// stands again. Passers-by stay away while this object exists.
class ClearedGround {
public:
    ClearedGround(SceneGround ground, ICityCrowdStopAreaStorage& crowd) : _ground(std::move(ground)) {
        crowd.Clear(_ground);
        PutBackProps();
    }

private:
    void PutBackProps() const;

    SceneGround _ground;
    ClosedGround _closed{[this](Vector3 place) { return _ground.Contains(place); }};
};

}  // namespace game
