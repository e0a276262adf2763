#pragma once
#include "engine/scene/Layers.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitBody;

/// A unit's body is on the units' layer, except while others can pass through it.
struct UnitLayerUtility {
    static constexpr int UnitLayer = static_cast<int>(Layer::Unit);
    static constexpr int EnvironmentLayer = static_cast<int>(Layer::Environment);
    static constexpr int CarLayer = static_cast<int>(Layer::Car);
    static constexpr int SkillLayer = static_cast<int>(Layer::SkillUsing);
    static constexpr int CarStopSignalLayer = static_cast<int>(Layer::CarStopSignal);
    static constexpr int DamagableLayer = static_cast<int>(Layer::Damagable);
    static constexpr int UnitDetectorLayer = static_cast<int>(Layer::UnitDetector);
    static constexpr int RagdollLayer = static_cast<int>(Layer::Ragdoll);
    static constexpr int DestroyableLayer = static_cast<int>(Layer::Destroyable);

    static void UseSkillLayer(IUnitBody* body);
    static void RestoreLayer(IUnit* unit);  // does nothing if the unit is gone
};

}  // namespace game
