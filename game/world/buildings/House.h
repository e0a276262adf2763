#pragma once
#include <string>

#include "engine/base/Vector.h"
#include "engine/render/ShapeModel.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

struct HouseStyle;
struct ShopStyles;

/// What is told of one house; the rest follows from its style and seed, so that the same plan is the same house.
struct HousePlan {
    const HouseStyle* Style = nullptr;
    Vector3 Size{14, 16, 14};  // m; z: depth. It stands on the middle of its ground, its front looks along z
    int Seed = 0;
    bool ShopsRight = false, ShopsLeft = false;  // corner houses: as seen from within
    std::string Sign;                            // a tall one at the front's edge: "HOTEL"
    DESCRIBED(HousePlan)
};

ShapeModel BuildHouse(const HousePlan& plan, const ShopStyles& shops);

/// A house of the city: makes its own shapes for the ShapeRenderer on its object, and sizes its BoxCollider if it has
/// one.
class House : public Component {
public:
    HousePlan Plan;
    const ShopStyles* Shops = nullptr;

protected:
    void OnCreated() override;

private:
    ShapeModel _model;

    DESCRIBED(House)
};

}  // namespace game
