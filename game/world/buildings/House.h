#pragma once
#include <string>

#include "engine/base/Vector.h"
#include "engine/render/ShapeModel.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

struct HouseStyle;
struct ShopStyle;
struct ShopStyles;

/// What is told of one house; the rest follows from its style and seed, so that the same plan is the same house.
struct HousePlan {
    const HouseStyle* Style = nullptr;
    Vector3 Size{14, 16, 14};  // m; z: depth. It stands on the middle of its ground, its front looks along z
    int Seed = 0;
    int FirstShop = 0;                           // numbers of shops go on from house to house
    bool ShopsRight = false, ShopsLeft = false;  // corner houses: as seen from within
    bool OpenRight = false, OpenLeft = false;    // sides that no neighbour hides
    std::string Sign;                            // a tall one at the front's edge: "HOTEL"
    DESCRIBED(HousePlan)
};

/// The shops along one side of a house.
struct ShopRow {
    int Count = 0;
    float Each = 0;  // m

    static ShopRow Along(float width);
    float At(int shop) const { return Each * (static_cast<float>(shop) + 0.5f - static_cast<float>(Count) / 2); }
    static constexpr int CornerSide = 9;  // the numbers there are so many higher
};
/// What shop of that number is; nullptr: only panes.
const ShopStyle* ShopOf(int number, const ShopStyles& shops);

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
