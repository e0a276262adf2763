#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "game/activities/cutscenes/ICutsceneRebinder.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace engine {
class SceneObject;
}

namespace game {

class IDynamicObjectsService;
class IPlayerProvider;
class IUnit;
class IUnitFactory;

/// Somebody who plays in a cutscene stands there afterwards, too, and goes his way as one of the crowd.
class StayingActor final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& /*director*/) override {}
    void Complete() override;

private:
    void DressAsActor(const IUnit& unit) const;

    Ref<SceneObject> _actor;
    UnitBlueprintConfig _who;
    IUnitFactory* _unitFactory = nullptr;
    IDynamicObjectsService* _dynamicObjectsService = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    DESCRIBED(StayingActor)
};

}  // namespace game
