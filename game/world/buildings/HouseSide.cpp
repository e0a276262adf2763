/*
 * Fills the ground floor of one side of a house. Build divides the wall into bays, all windows at
 * first, lets random draws swap some for other things, and then adds the shapes of each bay
 * through HouseShapes. Entrance needs no bays: it puts a door between two windows at a given
 * place. The draws share one generator seeded from house and side, so adding, dropping or moving a
 * draw changes what is drawn after it.
 */
#include "game/world/buildings/HouseSide.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "game/world/buildings/House.h"
#include "game/world/buildings/HouseShapes.h"
#include "game/world/buildings/HouseStyle.h"

namespace game {
namespace {

constexpr Color Leaves{0.34f, 0.52f, 0.22f, 1}, DarkLeaves{0.25f, 0.42f, 0.2f, 1};
constexpr Color Red{0.84f, 0.3f, 0.3f, 1}, Yellow{0.93f, 0.72f, 0.28f, 1};
constexpr Color Paints[] = {  // of doors and shutters
    {0.46f, 0.20f, 0.16f, 1},
    {0.18f, 0.34f, 0.40f, 1},
    {0.24f, 0.36f, 0.24f, 1},
    {0.62f, 0.46f, 0.24f, 1}};

/// What a stretch of wall as wide as a window shows.
enum class Bay { Window, Door, Painting, Painted, Ivy, Posters, Gate, Meters };  // Painted: its second half

class Side {
public:
    // Even sides span the house's width and stand half its depth out; odd sides swap the two.
    // Paint and extra depend on the seed alone, so all sides of a house match: seed 6 gives
    // Paints[2] and extra 6 / 4 % 4 = 1, the shutters. The plan must have a style, and its seed
    // must not be negative, or the index into Paints could be.
    Side(HouseShapes& house, const HousePlan& plan, const ShopStyles& shops, int side)
        : _house(house),
          _style(*plan.Style),
          _shops(shops),
          _random(plan.Seed * 7919 + side * 104729),
          _side(side),
          _wall((side % 2 == 0 ? plan.Size.z : plan.Size.x) / 2),
          _width(side % 2 == 0 ? plan.Size.x : plan.Size.z),
          _paint(Paints[plan.Seed % 4]),
          _extra(plan.Seed / 4 % 4) {}

    void Build() {
        constexpr int Back = 2;
        constexpr float Each = 2.7f, Edge = 0.5f;  // m
        // A 14 m wall has 13 m between its edges, room for 4 bays of 2.7 m, which then stretch to
        // 3.25 m each. At least one bay is kept, so the division below is never by zero.
        const int count = std::max(static_cast<int>((_width - 2 * Edge) / Each), 1);
        const float each = (_width - 2 * Edge) / static_cast<float>(count);
        std::vector<Bay> bays(static_cast<std::size_t>(count), Bay::Window);
        if (count >= 3 && !_shops.Shops.empty() && Chance(_side == Back ? 0.25 : 0.6)) {
            // The upper bound is exclusive, so the first half is never the last bay and its second
            // half still fits.
            const int first = _random.Next(0, count - 1);
            bays[static_cast<std::size_t>(first)] = Bay::Painting;
            bays[static_cast<std::size_t>(first) + 1] = Bay::Painted;
        }
        if (_side == Back || Chance(0.3)) Replace(bays, Bay::Door);
        const int special = _random.Next(0, 4);
        // Relies on Ivy, Posters, Gate and Meters being the last four kinds, in a row. The second
        // pick is the next one round, so it always differs: after Meters (3) comes Ivy (0).
        Replace(bays, static_cast<Bay>(static_cast<int>(Bay::Ivy) + special));
        if (count > 4) Replace(bays, static_cast<Bay>(static_cast<int>(Bay::Ivy) + (special + 1) % 4));
        for (int i = 0; i < count; ++i)
            Put(bays[static_cast<std::size_t>(i)], each * (static_cast<float>(i) - static_cast<float>(count - 1) / 2),
                each);
        // For a wall without a door, painting or gate. With an even count the wall's middle is a
        // joint between bays, so the lamp moves half a bay aside, to the middle of one.
        if (!_isLit) Lamp(each / 2 * static_cast<float>(1 - count % 2), 3.3f);
    }

    void Entrance(float at) {
        constexpr float Beside = 1.7f;  // m
        Door(at);
        for (float aside : {-Beside, Beside}) Window(at + aside);
    }

private:
    bool Chance(double share) { return _random.NextDouble() < share; }
    float Between(float low, float high) { return low + (high - low) * static_cast<float>(_random.NextDouble()); }
    // Needs at least one shop, which Build and Posters check before it is reached.
    const ShopStyle& AnyShop() {
        return _shops.Shops[static_cast<std::size_t>(_random.Next(0, static_cast<int>(_shops.Shops.size())))];
    }
    Shape& Put(Vector3 place, Vector3 size, Color tone, Surface look = Surface::Matte, float bevel = 0) {
        return _house.PutOn(_side, _wall, place, size, tone, look, bevel);
    }
    void Lamp(float at, float height) {
        _house.PutLamp(_side, _wall, {at, height, 0});
        _isLit = true;
    }
    // Multiplied from the right, so the turn happens in the shape's own frame, before the one that
    // brings it to its side.
    static void Turn(Shape& shape, Vector3 degrees) { shape.Rotation = shape.Rotation * FromEuler(degrees); }

    /// In place of one of the windows, if there are any.
    void Replace(std::vector<Bay>& bays, Bay by) {
        const auto left = std::ranges::count(bays, Bay::Window);
        if (left == 0) return;
        int chosen = _random.Next(0, static_cast<int>(left));
        for (Bay& bay : bays) {
            // Counts down on windows only, and falls below zero after the hit, so just one is
            // replaced. With window, door, window and 1 drawn, the third bay changes.
            if (bay == Bay::Window && chosen-- == 0) bay = by;
        }
    }

    void Put(Bay bay, float at, float width) {
        switch (bay) {
            case Bay::Window:
                return Window(at);
            case Bay::Door:
                return Door(at);
            case Bay::Painting:
                // Centred on the joint with the next bay, which stays empty as Painted. Bays of
                // 3.25 m give a width of 6.1 m, with 0.2 m free at both ends.
                return Painting(at + width / 2, 2 * width - 0.4f);
            case Bay::Ivy:
                return Ivy(at);
            case Bay::Posters:
                return Posters(at);
            case Bay::Gate:
                return Gate(at);
            case Bay::Meters:
                return Meters(at);
            case Bay::Painted:
                return;
        }
    }

    void Window(float at) {
        Put({at, 2.15f, 0}, {1.4f, 1.6f, 0.12f}, _style.Trim, Surface::Wall).Amount = 6;  // its frame is as light
        Put({at, 1.32f, 0.08f}, {1.5f, 0.1f, 0.24f}, _style.Trim);
        if (_extra == 0) {  // flowers
            Put({at, 1.44f, 0.1f}, {1.2f, 0.18f, 0.14f}, Leaves, Surface::Leaf).Amount = 1;
            Put({at - 0.3f, 1.55f, 0.1f}, {0.25f, 0.12f, 0.14f}, Red, Surface::Leaf).Amount = 1;
            Put({at + 0.25f, 1.55f, 0.1f}, {0.2f, 0.12f, 0.14f}, Yellow, Surface::Leaf).Amount = 1;
        } else if (_extra == 1) {  // shutters, with slats
            for (float side : {-0.95f, 0.95f}) {
                Shape& shutter = Put({at + side, 2.15f, 0.01f}, {1.5f, 0.52f, 0.09f}, _paint);
                // The box is made lying down; the quarter turn makes it 0.52 m wide and 1.5 m
                // tall.
                Turn(shutter, {0, 0, 90});
                shutter.Second = {_paint.R * 0.75f, _paint.G * 0.75f, _paint.B * 0.75f, 1};
                shutter.Amount = 12;
            }
        } else if (_extra == 2) {  // an awning
            Shape& cloth = Put({at, 3.02f, 0.28f}, {1.6f, 0.05f, 0.62f}, _paint);
            Turn(cloth, {28, 0, 0});
            cloth.Second = _style.Trim;
            cloth.Amount = 6;
        }
    }

    void Door(float at) {
        Put({at, 0.025f, 0.3f}, {1.5f, 0.05f, 0.6f}, _style.Trim);  // people stand on it, but it isn't solid
        // From here each layer ends a little further out, so that no two faces coincide: the frame
        // at 0.07 m, the leaf at 0.10, the pane at 0.11 and the handle at 0.16.
        Put({at, 1.25f, 0.01f}, {1.3f, 2.5f, 0.12f}, _style.Trim);
        Put({at, 1.2f, 0.04f}, {1.04f, 2.24f, 0.12f}, Paints[_random.Next(0, 4)], Surface::Matte, 0.02f);
        Put({at, 1.78f, 0.06f}, {0.6f, 0.66f, 0.1f}, HouseShapes::Dark, Surface::Wall).Amount = 6;
        Put({at + 0.38f, 1.15f, 0.12f}, {0.07f, 0.07f, 0.08f}, HouseShapes::Iron);
        Lamp(at, 2.85f);
    }

    /// Painted on the wall, below a lamp.
    void Painting(float at, float width) {
        constexpr int Kinds = 5;
        Shape& painting = Put({at, 2.12f, 0}, {width, 3.3f, 0.03f}, AnyShop().Board, Surface::Sign);
        painting.Second = AnyShop().Awning;
        // The whole part is the kind, 1 to 5, as 6 is for posters; the fraction below 0.4 varies
        // it.
        painting.Amount = static_cast<float>(_random.Next(1, Kinds + 1)) + Between(0, 0.4f);
        Lamp(at, 3.72f);
    }

    /// Clumps that stick out of the wall by a hand.
    void Ivy(float at) {
        constexpr float Out = 0.3f;  // m
        const float side = Chance(0.5) ? 1.0f : -1.0f;
        const struct {
            Vector2 At, Size;
            bool IsDark;
        } clumps[] = {{{0, 0.75f}, {2, 2.4f}, true},
                      {{0.3f, 1.95f}, {2.1f, 2}, false},
                      {{-0.4f, 2.85f}, {2.4f, 1.9f}, true},
                      {{0.7f, 3.3f}, {2.1f, 1.3f}, false}};
        for (const auto& clump : clumps) {
            Shape& leaves =
                Put({at + side * clump.At.x, clump.At.y, Out - clump.Size.x / 2},
                    {clump.Size.x, clump.Size.y, clump.Size.x}, clump.IsDark ? DarkLeaves : Leaves, Surface::Leaf);
            leaves.Form = Solid::Ball;
            leaves.Amount = 1;
        }
    }

    void Posters(float at) {
        constexpr int Poster = 6;  // the kind of painting
        if (_shops.Shops.empty()) return;
        for (float side : {-0.6f, 0.6f}) {
            Shape& poster =
                Put({at + side, Between(1.65f, 1.9f), 0.01f}, {1.08f, 1.55f, 0.03f}, AnyShop().Board, Surface::Sign);
            poster.Second = AnyShop().Awning;
            poster.Amount = Poster + Between(0, 0.4f);
            Turn(poster, {0, 0, Between(-2, 2)});
        }
    }

    /// Of a garage or a store.
    void Gate(float at) {
        Put({at, 1.42f, 0.01f}, {2.5f, 2.84f, 0.1f}, _style.Trim);
        // After the quarter turn it is 2.2 m wide and 2.6 m tall, standing on the ground, with
        // 0.15 m of the frame showing at both sides.
        Shape& gate = Put({at, 1.3f, 0.03f}, {2.6f, 2.2f, 0.1f}, _paint);
        Turn(gate, {0, 0, 90});
        gate.Second = {_paint.R * 0.8f, _paint.G * 0.8f, _paint.B * 0.8f, 1};
        gate.Amount = 14;
        Lamp(at, 3.2f);
    }

    /// Flat up to the height of people, who run along close to the wall.
    void Meters(float at) {
        constexpr Color Steel{0.55f, 0.58f, 0.58f, 1};
        constexpr float Ledge = 3.95f;  // m
        Put({at + 0.5f, 1.5f, 0}, {0.55f, 0.75f, 0.12f}, Steel, Surface::Matte, 0.03f);
        Put({at - 0.15f, 1.4f, 0}, {0.4f, 0.5f, 0.1f}, _paint, Surface::Matte, 0.03f);
        // Runs from 1.6 m, just inside the box below, up to the ledge. The iron pipe likewise ends
        // at 1.125 m, where the larger box begins.
        Put({at - 0.15f, (1.6f + Ledge) / 2, 0.02f}, {0.07f, Ledge - 1.6f, 0.07f}, _style.Trim);
        Put({at + 0.5f, 0.56f, 0.02f}, {0.07f, 1.13f, 0.07f}, HouseShapes::Iron);
        Put({at + 0.55f, 3.3f, 0.08f}, {1, 0.7f, 0.3f}, _style.Trim, Surface::Matte, 0.04f);  // a cooler
        Shape& grille = Put({at + 0.55f, 3.3f, 0.23f}, {0.8f, 0.5f, 0.02f}, Steel);
        grille.Second = HouseShapes::Dark;
        grille.Amount = 14;
    }

    HouseShapes& _house;
    const HouseStyle& _style;
    const ShopStyles& _shops;
    RandomGenerator _random;
    int _side;
    float _wall, _width;
    Color _paint;
    int _extra;  // what all windows of the house have
    bool _isLit = false;
};

}  // namespace

void AddQuietSide(HouseShapes& house, const HousePlan& plan, const ShopStyles& shops, int side) {
    Side(house, plan, shops, side).Build();
}

void AddEntrance(HouseShapes& house, const HousePlan& plan, int side, float at) {
    // The empty shop list is a temporary that lives until the end of this statement, which is long
    // enough for the reference in Side. Doors and windows don't read it.
    Side(house, plan, {}, side).Entrance(at);
}

}  // namespace game
