#pragma once
#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IConfigProviderService;
class IUnit;
struct SearchUnitConfig;
struct TargetsSearchConfig;

/// Added to a unit, it draws where a skill looks for targets. A ball at the target is green if the unit would find it,
/// otherwise red. Lines must be on: option DebugInfo Lines true
class SearchVolumeGizmo : public Component {
public:
    void Construct(IConfigProviderService* configProviderService);

    const SearchUnitConfig* searchConfig = nullptr;
    Ref<IUnit> unitTarget;
    Ref<Transform> target;  // used if there is no unit
    Color VolumeColor{1, 0.8f, 0.2f, 1};

protected:
    void OnUpdate() override;

private:
    void DrawMeshVolumes(const IUnit& unit) const;
    void DrawAngleVolume(IUnit& unit) const;

    const TargetsSearchConfig* _targetsSearchConfig = nullptr;
    DESCRIBED(SearchVolumeGizmo)
};

}  // namespace game
