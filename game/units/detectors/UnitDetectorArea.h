#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/detectors/IUnitDetectorArea.h"

namespace game {
using namespace engine;

class IUnitCondition;
struct ActiveSkillModel;

/// What happens to a unit that enters an area.
class IUnitDetectorAreaAction {
public:
    virtual ~IUnitDetectorAreaAction() = default;
    virtual bool TryStart(IUnit* unit) const = 0;  // whether it started

private:
    DESCRIBED(IUnitDetectorAreaAction)
};
struct UnitDetectorAreaActions {
    bool TryStart(IUnit* unit) const;  // whether any started

    bool tryStartAll = false;  // false: stops at the first one that starts
    std::vector<std::shared_ptr<IUnitDetectorAreaAction>> actions;

    DESCRIBED(UnitDetectorAreaActions)
};

/// Makes the unit use one of its skills.
class UnitDetectorAreaSkillAction : public IUnitDetectorAreaAction {
public:
    bool TryStart(IUnit* unit) const override;

private:
    std::shared_ptr<IUnitCondition> launchCondition;  // none: always
    bool stopAllSkills = false;
    const ActiveSkillModel* skillModel = nullptr;

    DESCRIBED(UnitDetectorAreaSkillAction)
};

class UnitDetectorAreaCollider : public Component, public IUnitDetectorArea {
public:
    void UnitEntered(IUnit* unit) override;
    void UnitEscaped(IUnit* unit) override;

protected:
    void OnControllerHit(CharacterController& by) override;

private:
    const UnitDetectorAreaActions* enterActions = nullptr;
    const UnitDetectorAreaActions* exitActions = nullptr;

    DESCRIBED(UnitDetectorAreaCollider)
};

}  // namespace game
