#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// What the hero does by a key, a button or a service that carries him.
enum class HeroAct {
    UseCar,      // get in, get out
    Buy,         // a car or a weapon beside him
    Meet,        // talk to somebody, hire somebody
    ChangeHero,  // to another one of the squad
    EnterRing,   // which takes a mission, opens a shop, leads out of the house
    GoHome,
    OpenWindow  // the map, the shop
};
DESCRIBE_ENUM(HeroAct, UseCar, Buy, Meet, ChangeHero, EnterRing, GoHome, OpenWindow)

/// Whoever offers an act, and whoever carries it out, asks here.
class IHeroRules {
public:
    virtual ~IHeroRules() = default;
    virtual bool May(HeroAct act) const = 0;
};

}  // namespace game
