/*
 * Separates asking about areas from the areas themselves: one interface answers for a single area,
 * the other searches among them by position or by id.
 */
#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct WorldAreaId;

/// A named part of the city.
class IWorldArea {
public:
    virtual ~IWorldArea() = default;
    virtual const WorldAreaId& Id() const = 0;
    virtual bool Contains(Vector3 position) const = 0;
};
class IWorldAreaStorage {
public:
    virtual ~IWorldAreaStorage() = default;
    virtual IWorldArea* TryGetArea(Vector3 position) const = 0;  // nullptr: none
    virtual bool IsInsideArea(Vector3 position, const WorldAreaId& areaId) const = 0;
};

}  // namespace game
