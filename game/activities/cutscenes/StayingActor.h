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

/// An actor who stays in the street after a cutscene: to fight beside the hero, or to walk off as one of the crowd. If
/// the player plays this very person, there is no actor.
class StayingActor final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& container) override;
    void Rebind(TimelinePlayer& director) override;
    void Complete() override;

private:
    bool IsPlayed() const;
    void DressAsActor(const IUnit& unit) const;

    Ref<SceneObject> _actor;
    UnitBlueprintConfig _who;
    IUnitFactory* _unitFactory = nullptr;
    IDynamicObjectsService* _dynamicObjectsService = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    DESCRIBED(StayingActor)
};

/// Something that outlasts its cutscene for a while, such as fireworks.
class LeftBehind final : public ICutsceneRebinder {
public:
    void Prepare(IObjectResolver& /*container*/) override {}
    void Rebind(TimelinePlayer& /*director*/) override {}
    void Complete() override;

private:
    Ref<SceneObject> _thing;
    float _seconds = 0;
    DESCRIBED(LeftBehind)
};

}  // namespace game
