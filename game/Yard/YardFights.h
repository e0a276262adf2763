#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IUnit;
class IUnitFactory;
class IUnitsDatabase;

/// People to fight with. Whoever dies comes back after a while, the hero too.
class YardFights : public Lifetime {
public:
    YardFights(IUnitFactory* unitFactory, IUnitsDatabase* units) : _unitFactory(unitFactory), _units(units) {}
    void Begin(IUnit* hero, Vector3 heroPlace);

private:
    void Spawn(int place);
    Task<> Replace(Ref<IUnit> dead, int place);
    Task<> ReviveHero();

    IUnitFactory* _unitFactory;
    IUnitsDatabase* _units;
    Ref<IUnit> _hero;
    Vector3 _heroPlace{0};
};

}  // namespace game
