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

/// Defines one house; everything else follows from its style and seed, so the same plan always gives the same house.
struct HousePlan {
    const HouseStyle* Style = nullptr;
    Vector3 Size{14, 16, 14};  // m; z: depth. It is centred on its ground, and its front faces along z
    int Seed = 0;
    int FirstShop = 0;                           // shops are numbered from house to house
    bool ShopsRight = false, ShopsLeft = false;  // for corner houses; as seen from inside
    bool OpenRight = false, OpenLeft = false;    // sides not hidden by a neighbour
    std::string Sign;                            // a tall one at the front corner: "HOTEL"
    DESCRIBED(HousePlan)
};

/// The shops along one side of a house.
struct ShopRow {
    int Count = 0;
    float Each = 0;  // m

    static ShopRow Along(float width);
    float At(int shop) const { return Each * (static_cast<float>(shop) + 0.5f - static_cast<float>(Count) / 2); }
    static constexpr int CornerSide = 9;  // shops on side streets have numbers higher by this
};
/// The style for a shop number; nullptr: the entrance of the house.
const ShopStyle* ShopOf(int number, const ShopStyles& shops);

ShapeModel BuildHouse(const HousePlan& plan, const ShopStyles& shops);

/// A house of the city: creates the shapes for the ShapeRenderer on its object, and sizes its BoxCollider if it has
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
