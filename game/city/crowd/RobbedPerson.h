#pragma once
#include "engine/scene/Component.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class IDynamicObjectsService;
class IPlayerProvider;
class IUnitFactory;

/// The place of somebody who is being robbed. He joins the crowd, whose minds know what to do between robbers.
class RobbedPerson : public Component {
public:
    void Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                   IPlayerProvider* playerProvider);

protected:
    void OnStart() override;

private:
    Routine Come();

    UnitBlueprintConfig Who;

    IUnitFactory* _unitFactory = nullptr;
    IDynamicObjectsService* _dynamicObjectsService = nullptr;
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(RobbedPerson)
};

}  // namespace game
