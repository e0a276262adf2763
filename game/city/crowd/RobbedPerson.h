#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class IDynamicObjectsService;
class INpcProvider;
class IPlayerProvider;
class IUnit;
class IUnitFactory;

/// Stands with his hands up until the robbers have somebody else to deal with. Then he joins the crowd again.
class RobbedPerson : public Component {
public:
    void Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                   IPlayerProvider* playerProvider, INpcProvider* npcProvider);

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    Routine Stand();
    bool TryCome();
    bool IsThreatened() const;
    void GoAway();

    UnitBlueprintConfig Who;

    IUnitFactory* _unitFactory = nullptr;
    IDynamicObjectsService* _dynamicObjectsService = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    INpcProvider* _npcProvider = nullptr;
    Ref<IUnit> _unit;

    DESCRIBED(RobbedPerson)
};

}  // namespace game
