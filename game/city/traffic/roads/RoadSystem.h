/*
 * Holds the roads and crossings of a scene and answers which crossing a lane leads to. The lookup
 * table and the connections keep pointers into the two public lists, so neither list may grow or
 * shrink after OnCreated().
 */
#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/city/traffic/roads/IRoadsSystemService.h"
#include "game/city/traffic/roads/Intersection.h"
#include "game/city/traffic/roads/Road.h"

namespace game {
using namespace engine;

struct RoadContext;

/// A scene's roads and crossings.
class RoadSystem : public Component, public IRoadSystem {
public:
    std::vector<Road> roads;
    std::vector<Intersection> intersections;

    void Construct(IRoadsSystemService* roadsSystemService);
    std::span<const Road> Roads() const override { return roads; }
    std::span<const Intersection> Intersections() const override { return intersections; }
    const Intersection* GetOutIntersection(const RoadContext& currentRoad) const override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    IRoadsSystemService* _roadsSystemService = nullptr;
    // By road index: slot 0 is the crossing at the first point, slot 1 at the last; nullptr is a
    // dead end.
    std::vector<std::array<const Intersection*, 2>> _intersectionsOf{};

    DESCRIBED(RoadSystem)
};

}  // namespace game
