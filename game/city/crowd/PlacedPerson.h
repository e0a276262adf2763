#pragma once
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class IDynamicObjectsService;
class IPlayerProvider;
class IUnit;
class IUnitFactory;

/// The place of somebody in a mission, such as one who is being robbed. He joins the crowd once the player is near, and
/// acts by his own mind. With a Delivery beside this, he waits for it.
class PlacedPerson : public Component {
public:
    void Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                   IPlayerProvider* playerProvider);

protected:
    void OnStart() override;

private:
    Routine Come();
    IUnit* TrySpawn() const;  // nullptr: the player is too far away

    UnitBlueprintConfig Who;

    IUnitFactory* _unitFactory = nullptr;
    IDynamicObjectsService* _dynamicObjectsService = nullptr;
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(PlacedPerson)
};

}  // namespace game
