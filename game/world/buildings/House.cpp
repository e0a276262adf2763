/*
 * Builds a house out of simple shapes from a plan, a style and a list of shops, then fits
 * colliders to it. BuildHouse runs a Builder once: ground floor, narrowing steps, roof, then the
 * sides with their shops, stairs and balconies. House keeps the resulting model, hands it to the
 * renderer and goes through the same steps again for the colliders, so the looks and the
 * collisions share one source of sizes.
 */
#include "game/world/buildings/House.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/world/buildings/HouseShapes.h"
#include "game/world/buildings/HouseSide.h"
#include "game/world/buildings/HouseStyle.h"
#include "game/world/buildings/SolidRoof.h"

namespace game {

DESCRIBE(HousePlan, Style, Size, Seed, FirstShop, ShopsRight, ShopsLeft, OpenRight, OpenLeft, Sign)
DESCRIBE(House, Plan, Shops)

namespace {

constexpr float ShopHeight = HouseShapes::ShopHeight;

struct Storey {
    float Height, Pitch;  // m, of one storey, and between windows
};
/// The same sizes as in the walls' pattern.
Storey StoreyOf(int windows) {
    constexpr Storey all[] = {{3.2f, 2.5f}, {3.2f, 2.5f}, {3.3f, 3.1f}, {3.6f, 2.1f}, {3.4f, 1.8f}};
    // Numbers outside the table take its nearest end, so 7 counts as 4.
    return all[std::clamp(windows, 0, 4)];
}

/// Towers get narrower towards the top.
struct Step {
    float Foot, Height;  // m
    Vector2 Ground;      // m, width and depth
};
// Divides the height above the shops among the style's shares, from the bottom up. Callers use the
// first step without asking, so a style needs at least one share.
std::vector<Step> StepsOf(const HousePlan& plan) {
    const std::vector<float>& shares = plan.Style->Steps;
    std::vector<Step> steps;
    float foot = ShopHeight;
    for (std::size_t i = 0; i < shares.size(); ++i) {
        const bool isTop = i + 1 == shares.size();
        const float share = static_cast<float>(i + 1) / static_cast<float>(shares.size());
        // With three shares and 100 m above the shops, the lower steps end at about 30.7 and 61.3
        // m, and the top one takes the remaining 38.7. Taking the exact height for the top keeps
        // rounding out of the roof line.
        const float height = (isTop ? plan.Size.y : ShopHeight + (plan.Size.y - ShopHeight) * share * 0.92f) - foot;
        steps.push_back({foot, height, {plan.Size.x * shares[i], plan.Size.z * shares[i]}});
        foot += height;
    }
    return steps;
}

// m, how high the stone slabs on the roof and on the terraces of a tower reach above their walls.
constexpr float RoofSlab = 0.35f, TerraceSlab = 0.17f;

class Builder : HouseShapes {
public:
    // The seed comes from the plan alone, so the same plan gives the same choices every time. Each
    // choice takes the next number, so adding or moving one changes those after it. The style must
    // not be null.
    Builder(const HousePlan& plan, const ShopStyles& shops)
        : _plan(plan), _style(*plan.Style), _shops(shops), _random(plan.Seed * 7919 + 17) {}

    ShapeModel Build() {
        const Vector3 size = _plan.Size;
        const Color wall = Pick(_style.Walls), base = Pick(_style.Bases);
        Put({0, ShopHeight / 2, 0}, {size.x, ShopHeight, size.z}, base, Surface::Wall).Amount =
            _style.Windows == 1 ? 0.3f : 0;  // brick, or stone
        Vector2 ground{size.x, size.z};
        for (const Step& step : StepsOf(_plan)) {
            // The reference is used up before Ledge adds another shape, which may move the ones
            // before it.
            Shape& walls = Put({0, step.Foot + step.Height / 2, 0}, {step.Ground.x, step.Height, step.Ground.y}, wall,
                               Surface::Wall);
            walls.Amount = static_cast<float>(_style.Windows);
            walls.Second = _style.Trim;
            // Uses the ground of the step below, since the slab lies on that step's top. It is
            // centred on the foot, so half its thickness, TerraceSlab, stands above.
            Ledge(step.Foot, ground, 0.14f, 2 * TerraceSlab);
            ground = step.Ground;
        }
        // The middle lies 0.1 m above the walls and the slab is 0.5 thick, so it ends 0.35 above
        // them, which is RoofSlab. The roof pieces start at 0.3 and so sink in slightly, without a
        // gap.
        Ledge(size.y + RoofSlab - 0.25f, ground, 0.26f, 0.5f);
        Roof(size.y + 0.3f, ground);

        // Side 0 is the front, 1 the right, 2 the back and 3 the left. On the right and left,
        // width and depth change places.
        Street(0, size.x, size.z / 2);
        if (_plan.ShopsRight) Street(1, size.z, size.x / 2);
        if (_plan.ShopsLeft) Street(3, size.z, size.x / 2);
        // A side with shops counts as a street and gets no quiet side as well. One that is neither
        // stays a bare wall.
        if (_plan.OpenRight && !_plan.ShopsRight) Quiet(1, size.z, size.x / 2);
        if (_plan.OpenLeft && !_plan.ShopsLeft) Quiet(3, size.z, size.x / 2);
        if (!_plan.Sign.empty()) TallSign();
        Quiet(2, size.x, size.z / 2);
        Model.Shapes.shrink_to_fit();  // it is kept
        // Empties the builder, so Build() works only once for each.
        return std::move(Model);
    }

private:
    // The list must not be empty.
    template <class T> const T& Pick(const std::vector<T>& list) {
        return list.at(static_cast<std::size_t>(_random.Next(0, static_cast<int>(list.size()))));
    }
    bool Chance(double share) { return _random.NextDouble() < share; }

    static void Rail(Shape& shape) {
        shape.Form = Solid::Rail;
        shape.Bevel = 0.011f;
    }
    // The height is that of the slab's middle, and it sticks out by the same amount on every side.
    void Ledge(float height, Vector2 ground, float out, float thick) {
        Put({0, height, 0}, {ground.x + 2 * out, thick, ground.y + 2 * out}, _style.Trim, Surface::Matte, 0.05f);
    }

    void Roof(float top, Vector2 ground) {
        switch (_style.Roof) {
            case HouseRoof::Hip: {
                constexpr float Height = 2.5f, Over = 0.35f;  // m
                Shape& roof =
                    Put({0, top + Height / 2, 0}, {ground.x + 2 * Over, Height, ground.y + 2 * Over}, _style.RoofTone);
                roof.Taper = {0.55f, 0.3f};
                // Reaches from 1.2 to 3.2 m, so it stands 0.7 above the top of the sloping roof.
                Put({ground.x * 0.2f, top + 2.2f, 0}, {0.9f, 2, 0.7f}, Pick(_style.Bases));
                break;
            }
            case HouseRoof::WaterTank: {
                const float x = ground.x * 0.2f, z = -ground.y * 0.15f;
                for (float side : {-0.8f, 0.8f}) Put({x + side, top + 0.9f, z}, {0.16f, 1.8f, 1.7f}, Iron);
                // Spans 1.75 to 4.25 m: it sinks a little into the legs, which end at 1.8, and the
                // lid starts right where it ends.
                Shape& tank = Put({x, top + 3, z}, {2.7f, 2.5f, 2.7f}, {0.42f, 0.28f, 0.2f, 1});
                tank.Form = Solid::Cylinder;
                Shape& lid = Put({x, top + 4.7f, z}, {2.9f, 0.9f, 2.9f}, {0.3f, 0.27f, 0.27f, 1});
                lid.Form = Solid::Cylinder;
                lid.Taper = {0.08f, 0.08f};
                // A roof with a tank has the machines too; they stand on the other half, out of
                // its way.
                [[fallthrough]];
            }
            case HouseRoof::Machines:
                Put({-ground.x * 0.2f, top + 0.9f, ground.y * 0.1f}, {3.2f, 1.8f, 2.6f}, _style.Trim, Surface::Matte,
                    0.06f);
                Put({ground.x * 0.08f, top + 0.5f, ground.y * 0.22f}, {1.6f, 1, 1.2f}, {0.55f, 0.58f, 0.6f, 1});
                break;
            case HouseRoof::Spire: {
                Shape& hat =
                    Put({0, top + 1.5f, 0}, {ground.x * 0.5f, 3, ground.y * 0.5f}, _style.Trim, Surface::Matte, 0.1f);
                hat.Taper = {0.7f, 0.7f};
                // The pole goes from 2.5 to 9.5 m, so it starts inside the hat and ends inside the
                // lamp.
                Put({0, top + 6, 0}, {0.22f, 7, 0.22f}, Iron);
                Shape& lamp = Put({0, top + 9.6f, 0}, Vector3{0.3f}, {0.9f, 0.15f, 0.12f, 1}, Surface::Glow);
                lamp.Form = Solid::Ball;
                lamp.Amount = 2;
                Model.Glows.push_back({{0, top + 9.6f, 0}, 1.6f, {1, 0.15f, 0.1f, 0.8f}});
                break;
            }
            case HouseRoof::Flat:
                break;
        }
    }

    /// Everything on a side that faces a street.
    void Street(int side, float width, float wall) {
        const ShopRow row = ShopRow::Along(width);
        // The other sides count from further on, so that they do not simply repeat the front's
        // row.
        const int first = _plan.FirstShop + (side == 0 ? 0 : ShopRow::CornerSide);
        for (int i = 0; i < row.Count; ++i) Shop(side, wall, row.At(i), row.Each, first + i);
        if (_style.HasFireEscape) FireEscape(side, width, wall);
        if (_style.HasBalconies) Balconies(side, width, wall);
    }

    void Shop(int side, float wall, float at, float width, int number) {
        const ShopStyle* style = ShopOf(number, _shops);
        // No shop for this number means a way into the house. It returns before any random choice
        // is made.
        if (style == nullptr) return AddEntrance(*this, _plan, side, at);
        const ShopStyle& shop = *style;
        const float inner = width - 0.35f, door = Chance(0.5) ? -1.0f : 1.0f;
        // For a width of 5 and the door on the right, inner is 4.65 and the door sits 1.675 from
        // the middle. The pane is 3.35 wide and moved 0.65 to the left, so it ends at 1.025, just
        // before the door frame at 1.115.
        const float doorAt = at + door * (inner / 2 - 0.65f);
        PutOn(side, wall, {at, 0.3f, 0.06f}, {inner, 0.6f, 0.18f}, Dark);
        Shape& pane =
            PutOn(side, wall, {at - door * 0.65f, 1.72f, 0.02f}, {inner - 1.3f, 2.35f, 0.12f}, Dark, Surface::Wall);
        // Goods from 0 to 8 give 4.6 to 5.4, which all round to 5, while the fraction still tells
        // them apart.
        pane.Amount = 4.6f + 0.1f * static_cast<float>(shop.Goods);  // read as 5
        pane.Second = {0.98f, 0.82f, 0.55f, 1};
        PutOn(side, wall, {doorAt, 1.35f, 0.05f}, {1.12f, 2.7f, 0.18f}, shop.Board, Surface::Matte, 0.03f);
        PutOn(side, wall, {doorAt, 1.5f, 0.09f}, {0.66f, 1.9f, 0.14f}, Dark, Surface::Gloss).Amount = 1;
        Shape& board = PutOn(side, wall, {at, 3.52f, 0.12f}, {inner, 0.66f, 0.26f}, shop.Board, Surface::Sign, 0.03f);
        board.Second = shop.Letters;
        board.Word = shop.Word;
        // A sloping awning and its fringe.
        Shape& cloth = PutOn(side, wall, {at, 2.97f, 0.72f}, {inner, 0.05f, 1.4f}, shop.Awning);
        cloth.Rotation = cloth.Rotation * FromEuler({17, 0, 0});
        Shape& fringe = PutOn(side, wall, {at, 2.68f, 1.4f}, {inner, 0.24f, 0.04f}, shop.Awning);
        // The cloth is looked up again by its index, because adding the fringe may have moved the
        // shapes and left the older reference dangling. Both get the same values, so their
        // patterns agree.
        for (Shape* part : {&Model.Shapes[Model.Shapes.size() - 2], &fringe}) {
            part->Second = shop.OtherAwning;
            part->Amount = std::round(inner / 0.42f);
        }
        // The place is turned with the side and lies 1.6 m in front of the wall. The extents are
        // not turned, so they change places on sides 1 and 3.
        Model.Marks.push_back({FromEuler({0, 90.0f * static_cast<float>(side), 0}) * Vector3{at, 0, wall + 1.6f},
                               side % 2 == 0 ? Vector2{inner / 2 + 0.6f, 2.6f} : Vector2{2.6f, inner / 2 + 0.6f},
                               0.9f,
                               {0.85f, 0.56f, 0.27f, 1},
                               0});
    }

    /// A side without shops, and its drainpipe.
    void Quiet(int side, float width, float wall) {
        AddQuietSide(*this, _plan, _shops, side);
        const Step lowest = StepsOf(_plan).front();  // above it, the wall is set back
        const float top = lowest.Foot + lowest.Height;
        PutOn(side, wall, {width / 2 - 0.3f, top / 2, 0.05f}, {0.13f, top, 0.13f}, {0.48f, 0.50f, 0.50f, 1});
    }

    void FireEscape(int side, float width, float wall) {
        const Storey storey = StoreyOf(_style.Windows);
        const float height = _plan.Size.y - ShopHeight;
        // As many storeys as fit, with 0.35 m to spare, then stretched or squeezed to fill the
        // wall: at 3.2 m each, 19 m gives 6 storeys of about 3.17 rather than 5.
        const int storeys = std::max(static_cast<int>((height + 0.35f) / storey.Height), 1);
        const float each = height / static_cast<float>(storeys), at = width * (Chance(0.5) ? -0.22f : 0.22f);
        for (int i = 0; i < storeys; ++i) {
            const float floor = ShopHeight + each * static_cast<float>(i) + 0.45f;
            PutOn(side, wall, {at, floor, 0.62f}, {3.4f, 0.09f, 1.15f}, Iron);
            Rail(PutOn(side, wall, {at, floor + 0.5f, 1.17f}, {3.4f, 0.95f, 0.05f}, Iron));
            for (float end : {-1.68f, 1.68f}) {
                Shape& rail = PutOn(side, wall, {at + end, floor + 0.5f, 0.6f}, {1.1f, 0.95f, 0.05f}, Iron);
                rail.Rotation = rail.Rotation * FromEuler({0, 90, 0});
                Rail(rail);
            }
            // The topmost platform has nothing above it to climb to.
            if (i + 1 == storeys) break;
            const float run = 2.3f, length = std::sqrt(run * run + each * each);
            // The sign changes with every storey, so the stairs zigzag. A storey of 3.33 m over a
            // run of 2.3 gives about 55 degrees and a length of 4.05.
            const float turn = std::atan2(each, run) * DegreesPerRadian * (i % 2 == 0 ? 1.0f : -1.0f);
            Shape& stairs = PutOn(side, wall, {at, floor + each / 2, 0.7f}, {length, 0.5f, 0.05f}, Iron);
            stairs.Rotation = stairs.Rotation * FromEuler({0, 0, turn}) * FromEuler({90, 0, 0});  // steps
            Rail(stairs);
            // Must follow Rail(), which sets a thinner value.
            stairs.Bevel = 0.02f;
        }
    }

    void Balconies(int side, float width, float wall) {
        const Storey storey = StoreyOf(_style.Windows);
        const float height = _plan.Size.y - ShopHeight;
        const int storeys = std::max(static_cast<int>((height + 0.35f) / storey.Height), 1);
        // Fits whole columns, at least one: 12 m at a pitch of 2.5 gives 4 columns, each 3 m wide.
        const int columns = std::max(static_cast<int>((width - 0.5f) / storey.Pitch), 1);
        const float up = height / static_cast<float>(storeys), along = width / static_cast<float>(columns);
        for (int i = 0; i < storeys; ++i) {
            // Every second column, shifted by one on odd storeys, like a chessboard. With those 4
            // columns, even storeys have balconies at -4.5 and 1.5, odd ones at -1.5 and 4.5.
            for (int k = i % 2; k < columns; k += 2) {
                const float at = -width / 2 + along * (static_cast<float>(k) + 0.5f);
                const float floor = ShopHeight + up * (static_cast<float>(i) + 0.5f) - 1.12f;
                PutOn(side, wall, {at, floor, 0.3f}, {2.1f, 0.1f, 0.6f}, _style.Trim);
                Rail(PutOn(side, wall, {at, floor + 0.45f, 0.57f}, {2.1f, 0.85f, 0.05f}, Iron));
                if (Chance(0.5)) {
                    PutOn(side, wall, {at, floor + 0.26f, 0.4f}, {1.5f, 0.36f, 0.26f}, {0.42f, 0.62f, 0.25f, 1},
                          Surface::Leaf, 0.08f);
                }
            }
        }
    }

    void TallSign() {
        const float letters = static_cast<float>(_plan.Sign.size());
        // Five letters make 5.25 m. The middle is set so that the lower end stays 1 m above the
        // shops, however long the word.
        const float height = letters * 0.95f + 0.5f, at = _plan.Size.x / 2 - 0.9f;
        const float middle = ShopHeight + 1 + height / 2;
        Shape& sign = PutOn(0, _plan.Size.z / 2, {at, middle, 0.75f}, {0.2f, height, 1.05f}, {0.09f, 0.10f, 0.18f, 1},
                            Surface::Sign, 0.04f);
        sign.Word = _plan.Sign;
        sign.Second = {1, 0.42f, 0.33f, 1};
        for (float end : {-0.35f, 0.35f})
            PutOn(0, _plan.Size.z / 2, {at, middle + end * height, 0.15f}, {0.06f, 0.06f, 0.4f}, Iron);
    }

    // These are only references, so the plan, its style and the shops must outlive the builder.
    const HousePlan& _plan;
    const HouseStyle& _style;
    const ShopStyles& _shops;
    RandomGenerator _random;
};

}  // namespace

ShopRow ShopRow::Along(float width) {
    // Keeps 0.8 m free in total and makes each shop at least 5 m wide where there is room: 20 m
    // gives 3 shops of 6.4. A narrow wall still gets one, so 4 m gives a single shop of 3.2.
    const int count = std::max(static_cast<int>((width - 0.8f) / 5), 1);
    return {count, (width - 0.8f) / static_cast<float>(count)};
}

const ShopStyle* ShopOf(int number, const ShopStyles& shops) {
    // Numbers 5, 14, 23 and so on are entrances, and so is every place when there are no styles.
    if (shops.Shops.empty() || number % 9 == 5) return nullptr;
    // Steps of 7 mix the list: with 10 styles, numbers 0 to 3 take styles 0, 7, 4 and 1. The same
    // number always gets the same shop.
    return &shops.Shops[static_cast<std::size_t>(number) * 7 % shops.Shops.size()];
}

ShapeModel BuildHouse(const HousePlan& plan, const ShopStyles& shops) { return Builder(plan, shops).Build(); }

void House::OnCreated() {
    static const ShopStyles none;
    _model = BuildHouse(Plan, Shops != nullptr ? *Shops : none);
    // The renderer gets a pointer to the field, so the model has to stay in this object and not in
    // a local variable.
    if (auto* renderer = Object().Get<ShapeRenderer>()) renderer->SetModel(&_model);
    auto* box = Object().Get<BoxCollider>();
    // Without a box of its own the house is only to be looked at: no further colliders and no
    // solid roof are made.
    if (box == nullptr) return;
    const auto fit = [](BoxCollider& part, Vector2 ground, float foot, float top) {
        part.SetSize({ground.x, top - foot, ground.y});
        part.SetCentre({0, (foot + top) / 2, 0});
    };
    Vector2 ground{Plan.Size.x, Plan.Size.z};
    float foot = 0;
    for (const Step& step : StepsOf(Plan)) {
        // Steps as wide as what lies below them share its collider. With shares of 1 and 0.8, one
        // box covers the shops and the first step, and a second one the rest.
        if (step.Ground == ground) continue;
        // The existing box takes the lowest part, while foot is still 0; higher parts get new
        // ones. Each ends at the top of its terrace slab, so that one can stand on what one sees.
        fit(foot == 0 ? *box : *Object().Add<BoxCollider>(), ground, foot, step.Foot + TerraceSlab);
        ground = step.Ground;
        foot = step.Foot;
    }
    // The loop only closes a part when the next one differs, so the last is still open here.
    fit(foot == 0 ? *box : *Object().Add<BoxCollider>(), ground, foot, Plan.Size.y + RoofSlab);
    SolidRoof::Build(Object(), _model, Plan.Size.y + RoofSlab);
}

}  // namespace game
