#pragma once
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IDynamicObjectsService;
class IUnit;
class IUnitFactory;
struct UnitBlueprintConfig;

struct CrowdUtility {
    /// Somebody in particular joins the crowd; nullptr: the player is too far away.
    static IUnit* Bring(const UnitBlueprintConfig& who, Vector3 place, Quaternion rotation, IUnitFactory& units,
                        IDynamicObjectsService& streets);
};

}  // namespace game
