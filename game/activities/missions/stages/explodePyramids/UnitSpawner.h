#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/activities/missions/stages/explodePyramids/IChallengePointOfInterest.h"
#include "game/common/Ids.h"
#include "game/units/IDamagable.h"
#include "game/units/SkinId.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitFactory;

struct UnitSpawnerData {
    game::UnitId UnitId;
    game::SkinId SkinId;
    AgentBehaviourId BehaviourId;
    game::WeaponId WeaponId;
    int Health = 0;
    Transform* SpawnPoint = nullptr;
    std::vector<UnitAttribute> Attributes;

    DESCRIBED(UnitSpawnerData)
};

/// A pyramid of people: as soon as one of them falls, it counts as destroyed.
class UnitSpawner : public Component, public IChallengePointOfInterest {
public:
    void Construct(IUnitFactory* unitFactory) { _unitFactory = unitFactory; }
    bool IsDestroyed() const override { return _isDestroyed; }
    void KillAll();

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Task<> SpawnAsync();
    IUnit* SpawnUnit(const UnitSpawnerData& data);
    Task<> ListenUnitsDeathTask();

    std::vector<UnitSpawnerData> _spawnDataSet;
    IUnitFactory* _unitFactory = nullptr;
    std::vector<Ref<IUnit>> _spawnedUnits;
    bool _isDestroyed = false;

    DESCRIBED(UnitSpawner)
};

/// Covers all the bodies in a pyramid of people: a single hit brings them all down.
class ExplodeNpcPyramidsHitBox : public Component, public IDamagable {
public:
    IDamagableMemory* DamagableMemory() const override { return nullptr; }
    void TakeHit(DamageObject* damage) override;

private:
    UnitSpawner* _unitSpawner = nullptr;

    DESCRIBED(ExplodeNpcPyramidsHitBox)
};

}  // namespace game
