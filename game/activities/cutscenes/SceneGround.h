#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "game/city/crowd/ICityCrowdService.h"
#include "game/units/npc/ClosedGround.h"

namespace game {

class CarVehicleController;
class IVehicle;

/// Where passers-by would be in the way of a scene: between the camera and what it shows, or among the actors.
class SceneGround final : public ICityCrowdStopArea {
public:
    void AddView(Vector3 eye, Vector3 target, float fieldOfView);  // degrees, vertical
    void AddActor(Vector3 from, Vector3 to);                       // the actor's path
    const std::string& Tag() const override;
    bool Contains(Vector3 position) const override { return IsWithin(0, position); }
    bool IsWithin(float distance, Vector3 position) const;  // m, from its edge
    bool HasActorIn(const IVehicle& car) const;
    bool IsHiddenBy(const IVehicle& car) const;

private:
    struct Strip {
        Vector3 From, To;
        float FromRadius, ToRadius;  // m
    };
    std::vector<Strip> _strips;
    std::vector<std::pair<Vector3, Vector3>> _views;  // eye, target
    std::vector<Vector3> _actors;
};

/// As the camera cuts in the same frame, passers-by leave the ground at once, and whatever was knocked over there
/// stands again; a car in which an actor would stand, such as the one the hero came in, is parked beside that place,
/// and whoever walks with him waits outside the picture. While this object exists, passers-by stay away, and parked
/// cars that hide what the scene shows aren't drawn.
class ClearedGround {
public:
    ClearedGround(SceneGround ground, ICityCrowdStopAreaStorage& crowd);
    ~ClearedGround();
    ClearedGround(const ClearedGround&) = delete;
    ClearedGround& operator=(const ClearedGround&) = delete;

private:
    void SendCompanionsAside() const;
    std::optional<Vector3> FindPlaceAside(Vector3 from) const;
    void PutBackProps() const;
    void ClearCars();

    SceneGround _ground;
    ICityCrowdStopAreaStorage& _crowd;
    std::vector<Ref<CarVehicleController>> _hidden;
    // Also where missions are played: the camera may turn there.
    ClosedGround _closed{[this](Vector3 place) { return _ground.Contains(place) || _crowd.Contains(place); }};
};

}  // namespace game
