/*
 * Turns a city's description into a plan and then into scene nodes whose components are JSON text.
 * Plan::Of runs the planning steps, later ones using the results of earlier ones. Writer, helped
 * by Rim, writes what the plan alone decides; the second NodesOf adds what needs the bake, and the
 * props, cars and people. WorldWriter sorts props into chunks for both the scene and the
 * statistic, so the two share addresses and detail levels. Nodes refer to one another by path, so
 * group names are part of the data. The y of a plan position becomes z in the scene.
 */
#include "tools/city/SceneWriter.h"

#include <cmath>
#include <map>
#include <set>
#include <span>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/activities/repositioning/PlayerRepositioningConfig.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/world/buildings/HouseStyle.h"
#include "game/world/detail/ICustomLodGrid.h"
#include "game/world/props/ScenePropsStatistic.h"
#include "game/world/streaming/AbstractPoolableChunkChild.h"
#include "game/world/streaming/WorldChunkUtility.h"
#include "game/world/streaming/WorldConfig.h"
#include "tools/city/Areas.h"
#include "tools/city/Bake.h"

namespace city {
namespace {

// Rounds to thousandths. Adding 0.0f turns a negative zero into a plain one: -0.0004 rounds to -0,
// and the sum is 0.
float Short(float value) { return std::round(value * 1000) / 1000 + 0.0f; }
Vector3 Short(Vector3 v) { return {Short(v.x), Short(v.y), Short(v.z)}; }
std::string Number(float value) { return JsonNumber(Short(value)); }
std::string Text(Vector2 v) { return "[" + Number(v.x) + ", " + Number(v.y) + "]"; }
std::string Text(Vector3 v) { return "[" + Number(v.x) + ", " + Number(v.y) + ", " + Number(v.z) + "]"; }

/// The visible edge of the city: a painted brick wall on the land side, a parapet along the quay.
class Rim {
public:
    // The seed is offset by 7, so the draws here don't run in step with the skyline's, which use
    // 99. The shop list is held by reference, so its asset has to stay loaded while the Rim is in
    // use.
    explicit Rim(const Plan& plan)
        : _low(plan.Description.Min),
          _high(plan.Description.Max),
          _top(plan.Description.Height + KerbHeight),
          _random(plan.Description.Seed + 7),
          _shops(Assets::Load<game::ShopStyles>("Shops")->Shops) {}

    Node Build() {
        // The walls stand this far inside the edge. Their solid brick, 0.36 m thick, therefore
        // ends 0.48 m inside and is met before the invisible walls of Writer, whose inner faces
        // lie on the edge itself.
        constexpr float Inside = 0.3f;  // m
        Wall(_low + Inside, {_high.x - Inside, _low.y + Inside});
        Wall(_low + Inside, {_low.x + Inside, _high.y});
        Wall({_high.x - Inside, _low.y + Inside}, {_high.x - Inside, _high.y});
        Parapet();
        // The finished node is moved out, so Build works once for each Rim.
        return std::move(_rim);
    }

private:
    // Walls divide their length into equal pieces no longer than this; the parapet uses pieces of
    // exactly this length.
    static constexpr float Piece = 30;  // m, the longest

    float Between(float low, float high) { return low + (high - low) * static_cast<float>(_random.NextDouble()); }
    // The drawn number is used directly as an index, so there must be at least one shop style.
    Color AnyTone() { return _shops[static_cast<std::size_t>(_random.Next(0, static_cast<int>(_shops.size())))].Board; }
    // Height is that of the box's middle above the pavement, not of its foot. Rounding happens
    // here, so colliders made from the shape later get the same numbers.
    Shape Box(Vector2 at, float height, Vector3 size, Color tone, Surface look = Surface::Matte) const {
        return Shape::Box(Short(Vector3{at.x, _top + height, at.y}), Short(size), tone, look);
    }
    /// The first shapes of a piece may be solid.
    void Add(const std::vector<Shape>& shapes, std::size_t solid = 0) {
        ShapeModel model;
        model.Shapes = shapes;
        // The name is the number of pieces so far, which keeps the names of walls and parapet
        // distinct as they share one parent.
        Node piece{std::to_string(_rim.Children.size()), "", "Environment"};
        piece.Components = {"{\"$type\": \"ShapeRenderer\", \"Model\": " + WriteJson(model) + "}"};
        // Takes colliders from the front of the list, so callers must put solid shapes first and
        // may not ask for more than there are.
        for (const Shape& shape : std::span(shapes).first(solid))
            piece.Components.push_back("{\"$type\": \"BoxCollider\", \"Centre\": " + Text(shape.Position) +
                                       ", \"Size\": " + Text(shape.Size) + "}");
        _rim.Children.push_back(std::move(piece));
    }

    void Wall(Vector2 from, Vector2 to) {
        constexpr float Tall = 3.2f;  // m
        constexpr Color brick{0.60f, 0.36f, 0.28f, 1}, cap{0.82f, 0.78f, 0.70f, 1};
        // Rounds the count up and then shares the length evenly: 100 m gives 4 pieces of 25 m, not
        // three of 30 m and a stub.
        const int count = static_cast<int>(std::ceil(Distance(from, to) / Piece));
        const Vector2 step = (to - from) / static_cast<float>(count), way = Normalized(step);
        // Sizes must be positive whichever way the wall runs, hence the absolute values. The walls
        // follow the axes, so one of the two is zero and the box is long in one direction.
        const Vector3 along{std::abs(step.x), 0, std::abs(step.y)};
        for (int i = 0; i < count; ++i) {
            const Vector2 at = from + step * (static_cast<float>(i) + 0.5f);
            // The order matters: brick and pillar come first because Add makes the first two
            // shapes solid. A pillar stands at the start of each piece and none at the wall's far
            // end; where the first wall ends, the third one starts and supplies it.
            std::vector<Shape> shapes{Box(at, Tall / 2, along + Vector3{0.36f, Tall, 0.36f}, brick, Surface::Wall),
                                      Box(at - step * 0.5f, Tall / 2 + 0.15f, {0.8f, Tall + 0.3f, 0.8f}, brick),
                                      Box(at, Tall + 0.08f, along + Vector3{0.56f, 0.16f, 0.56f}, cap),
                                      Box(at, 0.2f, along + Vector3{0.50f, 0.4f, 0.50f}, cap),
                                      Box(at - step * 0.5f, Tall + 0.4f, {1, 0.2f, 1}, cap)};
            shapes[0].Amount = 0.3f;  // of bricks
            // Decorations are appended after the solid shapes, so they get no colliders.
            AddPainting(shapes, at, way);
            AddIvy(shapes, at, way);
            Add(shapes, 2);  // people there, and the camera, stay on this side
        }
    }
    void AddPainting(std::vector<Shape>& shapes, Vector2 at, Vector2 way) {
        // The panel is 0.4 m thick against the wall's 0.36 m, so it shows 2 cm on both faces. It
        // reaches from 0.53 m to 3.03 m, between the plinth's top at 0.4 m and the cap's underside
        // at 3.2 m.
        Shape painting = Box(at + way * Between(-9, 0), 1.78f,
                             Vector3{std::abs(way.x), 0, std::abs(way.y)} * 7.0f + Vector3{0.4f, 2.5f, 0.4f}, AnyTone(),
                             Surface::Sign);
        painting.Second = AnyTone();
        // Packs two draws into one number, a whole part and a tenths part: 3 and 2 give 3.2.
        painting.Amount = static_cast<float>(_random.Next(1, 6)) + 0.1f * static_cast<float>(_random.Next(0, 5));
        shapes.push_back(painting);
    }
    void AddIvy(std::vector<Shape>& shapes, Vector2 at, Vector2 way) {
        // Stays clear of the painting, which ends at most 3.7 m past the piece's middle; the
        // nearest ivy leaf is at 6 - 0.6 - 0.475, about 4.9 m.
        const Vector2 plant = at + way * Between(6, 12);
        for (int clump = -1; clump <= 1; ++clump) {
            // Clumps are 0.95 m wide but 0.6 m apart, so they merge into one plant. The middle one
            // spans 0.7 m to 3.5 m and so grows over the cap, whose top is at 3.36 m; the outer
            // ones stop at 2.2 m.
            Shape leaves = Box(plant + way * (0.6f * static_cast<float>(clump)), clump == 0 ? 2.1f : 1.2f,
                               {0.95f, clump == 0 ? 2.8f : 2, 0.95f}, {0.3f, 0.47f, 0.21f, 1}, Surface::Leaf);
            // Box has already set the place and size; here just the form changes, so the ball
            // fills the same extent.
            leaves.Form = Solid::Ball;
            leaves.Amount = 1;
            shapes.push_back(leaves);
        }
    }

    void Parapet() {
        constexpr Color iron{0.16f, 0.20f, 0.24f, 1}, stone{0.66f, 0.62f, 0.56f, 1}, cap{0.78f, 0.74f, 0.67f, 1};
        constexpr float Tall = 0.72f, Foot = 1.2f, Rail = 1.02f, Deep = 0.5f;  // m: it plainly stops a car
        for (float x = _low.x; x < _high.x; x += Piece) {
            // Half the depth is added so that the inner face lies exactly on the city's edge and
            // the stone takes no room from the quay.
            const Vector2 at{x + Piece / 2, _high.y + Deep / 2};
            // The stone reaches from Foot below the pavement to Tall above it: its middle is at
            // -0.24 m and its height 1.92 m, so it spans -1.2 m to 0.72 m and also covers the
            // quay's side.
            std::vector<Shape> shapes{Box(at, (Tall - Foot) / 2, {Piece, Tall + Foot, Deep}, stone),
                                      Box(at, Tall, {Piece, 0.1f, Deep + 0.1f}, cap),
                                      Box(at, Rail, {Piece, 0.07f, 0.07f}, iron)};
            // Posts stand at 0, 3 and so on up to 27 m; the one at 30 m is the first of the next
            // piece, so none is doubled.
            for (float post = 0; post < Piece; post += 3)
                shapes.push_back(Box({x + post, at.y}, (Tall + Rail) / 2, {0.09f, Rail - Tall, 0.09f}, iron));
            // No colliders here: the invisible wall made in Writer::Walls has its inner face in
            // the same plane and does the stopping.
            Add(shapes);
        }
    }

    Vector2 _low, _high;
    float _top;
    RandomGenerator _random;
    const std::vector<game::ShopStyle>& _shops;
    Node _rim{"Rim", "", "Environment"};
};

// Writes the permanent groups. It keeps a reference to the plan, which must outlive it, and two
// heights: that of the road, and that of the pavement, one kerb higher.
class Writer {
public:
    explicit Writer(const Plan& plan)
        : _plan(plan), _road(plan.Description.Height), _top(plan.Description.Height + KerbHeight) {}

    std::vector<Node> Write() {
        // The elements become separate top-level groups. Paths written elsewhere, such as those to
        // the sea and to the stop boxes of the signals, start with these groups' names.
        return {Ground(), Sky(), Walls(), Rim(_plan).Build(), Houses(), Landmarks(), Skyline(), Signals(), Roads()};
    }

private:
    Vector3 OnPavement(Vector2 at, float height = 0) const { return {at.x, _top + height, at.y}; }

    Node Ground() {
        Node group{"Ground", "", "Environment", "Stone"};
        // One collider carries the whole ground, while the pieces below are just drawn. Changing a
        // piece's model alone therefore doesn't change what things stand on.
        group.Components.push_back(
            "{\"$type\": \"MeshCollider\", \"CutSize\": 10, \"Points\": " + WriteJson(_plan.Ground.Points) +
            ", \"Triangles\": " + WriteJson(_plan.Ground.Triangles) + "}");
        for (const Ground::Piece& piece : _plan.Ground.Pieces) {
            group.Children.push_back({piece.Name, "", "Environment"});
            group.Children.back().Components.push_back(
                "{\"$type\": \"ShapeRenderer\", \"CastsShadow\": false, \"Model\": " + WriteJson(piece.Model) + "}");
        }
        return group;
    }

    /// The objects that the weather changes.
    static Node Sky() {
        Node sky{"Sky"};
        // The links are paths: the water one needs the Ground group to have a piece named Sea, and
        // the sky ones need this node's name.
        sky.Components = {"{\"$type\": \"SkyRenderer\", \"Materials\": [\"Sky\"]}",
                          "{\"$type\": \"EnvironmentLinks\", \"SkyBoxRoot\": \"Sky\", \"SkyBoxRenderer\": \"Sky\", "
                          "\"WaterRenderer\": \"Ground/Sea\"}"};
        return sky;
    }

    /// Invisible; they keep the player in the city.
    Node Walls() {
        Node walls{"Walls", "", "Ignore Raycast"};
        const Vector2 low = _plan.Description.Min, high = _plan.Description.Max, size = high - low,
                      middle = (low + high) * 0.5f;
        // The boxes rise from the pavement, as their middle is placed Tall / 2 above it.
        constexpr float Tall = 80, Thick = 4;
        const auto add = [&](Vector2 at, Vector2 extent) {
            walls.Components.push_back(
                "{\"$type\": \"BoxCollider\", \"Centre\": " + Text({at.x, _top + Tall / 2, at.y}) +
                ", \"Size\": " + Text({extent.x, Tall, extent.y}) + "}");
        };
        for (float side : {-1.0f, 1.0f}) {
            // Moving the middle out by half the thickness puts the inner face on the edge. The
            // walls at the x sides are longer by one thickness at both ends, which closes the
            // corners without overlap: for a city of 600 by 400 m they are 408 m long, the others
            // 600 m.
            add({middle.x + side * (size.x + Thick) / 2, middle.y}, {Thick, size.y + 2 * Thick});
            add({middle.x, middle.y + side * (size.y + Thick) / 2}, {size.x, Thick});
        }
        return walls;
    }

    Node Houses() {
        Node group{"Houses"};
        group.Components = {SwitchedByDevelopers};
        for (const HousePlot& house : _plan.Blocks.Houses) {
            Node node{std::to_string(house.Seed), "House"};
            node.Position = OnPavement(house.Ground.Middle);
            node.Yaw = YawOf(house.Ground.Forward);
            // The text stays open while optional fields are appended; the two braces added at the
            // end close the plan and then the component. Fields are left out when they have
            // nothing to say.
            std::string plan =
                "{\"$type\": \"House\", \"Plan\": {\"Style\": " + JsonText(house.Style) +
                ", \"Size\": " + Text({house.Ground.HalfSize.x * 2, house.Height, house.Ground.HalfSize.y * 2}) +
                ", \"Seed\": " + std::to_string(house.Seed);
            if (house.FirstShop > 0) plan += ", \"FirstShop\": " + std::to_string(house.FirstShop);
            if (house.ShopsRight) plan += ", \"ShopsRight\": true";
            const Plot& plot = house.Ground;
            for (const bool isRight : {true, false}) {
                const Vector2 out = isRight ? RightOf(plot.Forward) : LeftOf(plot.Forward);
                // Probes a point 1.2 m beyond the middle of the side: a house with a half width of
                // 6 m is tested 7.2 m from its middle. If nothing is built there, that side is
                // marked as open.
                if (!_plan.Blocks.IsBuilt(plot.Middle + out * (plot.HalfSize.x + 1.2f), 0))
                    plan += isRight ? ", \"OpenRight\": true" : ", \"OpenLeft\": true";
            }
            if (!house.Sign.empty()) plan += ", \"Sign\": " + JsonText(house.Sign);
            node.Components = {plan + "}}", "{\"$type\": \"BoxCollider\"}"};
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    Node Landmarks() {
        Node group{"Landmarks"};
        group.Components = {SwitchedByDevelopers};
        for (const LandmarkDescription& landmark : _plan.Description.Landmarks) {
            // The running number covers the whole group, not one kind, so several landmarks of a
            // kind get different names.
            Node node{landmark.Kind + std::to_string(group.Children.size()), landmark.Kind};
            node.Position = OnPavement(landmark.At);
            node.Yaw = landmark.Yaw;
            node.Scale = Vector3{landmark.Scale};
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    /// Pale houses behind the last row, so that streets don't end in nothing.
    Node Skyline() {
        // A generator of its own, so changes to the rim's draws leave the skyline as it is. Adding
        // or removing a draw in here shifts the houses after it.
        RandomGenerator random(_plan.Description.Seed + 99);
        const auto between = [&](float low, float high) {
            return low + (high - low) * static_cast<float>(random.NextDouble());
        };
        ShapeModel model;
        const Vector2 low = _plan.Description.Min, high = _plan.Description.Max;
        const auto add = [&](Vector2 at) {
            // Braces evaluate from left to right, so width, height and depth are drawn in this
            // order.
            const Vector3 size{between(16, 34), between(18, 62), between(16, 30)};
            Shape house;
            house.Look = Surface::Wall;
            house.Amount = static_cast<float>(random.Next(1, 5));
            // Half the height is added so that the house stands at road level, whatever height was
            // drawn.
            house.Position = {std::round(at.x), _road + size.y / 2, std::round(at.y)};
            house.Size = size;
            house.Main = random.Next(0, 2) == 0 ? Color{0.78f, 0.74f, 0.68f, 1} : Color{0.62f, 0.68f, 0.74f, 1};
            house.Second = {0.86f, 0.83f, 0.78f, 1};
            model.Shapes.push_back(house);
        };
        // Three rows, one behind another. With up to 25 m of scatter their middles lie 34 to 59,
        // 85 to 110 and 150 to 175 m out. Houses are at most 34 m wide, so even the nearest keep
        // 17 m from the city's edge.
        for (float away : {34.0f, 85.0f, 150.0f}) {
            for (float x = low.x - away; x < high.x + away; x += between(30, 48))
                add({x, low.y - away - between(0, 25)});
            // The sides stop 20 m short of the quay, and no row is placed beyond it, so the view
            // over the sea stays open.
            for (float y = low.y; y < high.y - 20; y += between(30, 48)) {
                add({low.x - away - between(0, 25), y});
                add({high.x + away + between(0, 25), y});
            }
        }
        Node node{"Skyline", "", "Environment"};
        // The houses share one model with positions in scene coordinates, so this node has to stay
        // at the origin.
        node.Components = {
            "{\"$type\": \"ShapeRenderer\", \"CastsShadow\": false, \"Model\": " + WriteJson(model) + "}",
            SwitchedByDevelopers};
        return node;
    }

    Node Signals() {
        Node group{"Signals"};
        for (const TrafficSignal& signal : _plan.Traffic.Signals) {
            // The signal holds indices, so it must come from the same Streets: the arms there are
            // sorted by direction, and another order would move the light to another street.
            const Crossing& crossing = _plan.Streets.Crossings[static_cast<std::size_t>(signal.Crossing)];
            const Arm& arm = crossing.Arms[static_cast<std::size_t>(signal.Arm)];
            const float lanes =
                static_cast<float>(_plan.Streets.Stretches[static_cast<std::size_t>(arm.Stretch)].Lanes);
            // At the kerb beside arriving cars, with its arm over their lanes.
            constexpr float Ahead = 0.3f, Beside = 0.6f;
            Node node{std::to_string(group.Children.size()), "TrafficLight"};
            // Out points away from the crossing, so cars arriving drive against it and its left is
            // their right-hand kerb. Half is measured from the middle of the road, and Beside puts
            // the post just past the kerb.
            node.Position =
                OnPavement(crossing.At + arm.Out * (arm.SetBack + Ahead) + LeftOf(arm.Out) * (arm.Half + Beside));
            // Turns the light's z axis across the road towards its middle; its x axis then points
            // at the crossing. The local positions below rely on both.
            node.Yaw = YawOf(RightOf(arm.Out));
            // Makes the traffic stop here.
            Node stop{"Stop", "", "CarStopSignal"};
            // In the light's axes this is StopLine beyond the set-back, and centred on the
            // arriving lanes: the road's middle is at z = Half + Beside, and half the lanes' width
            // is taken back from it. Subtracting KerbHeight measures the 0.8 m from the road
            // instead of the pavement, so the box spans 0.2 m to 1.4 m above it.
            stop.Position = {Ahead - StopLine, 0.8f - KerbHeight, arm.Half + Beside - lanes * LaneWidth / 2};
            stop.Components = {"{\"$type\": \"BoxCollider\", \"IsTrigger\": true, \"Size\": " +
                               Text({0.3f, 1.2f, lanes * LaneWidth}) + "}"};
            node.Children.push_back(std::move(stop));
            // The two groups of signals start in opposite states. The zebra is given in the
            // light's axes too, starting at the set-back and covering the full road width. The
            // stop box is found by path, so the group's and the child's names must match it.
            node.Components = {std::string("{\"$type\": \"TrafficLightController\", \"isStopOnStart\": ") +
                               (signal.IsFirstGroup ? "true" : "false") +
                               ", \"zebraCentre\": " + Text(Vector2{Ahead - ZebraDepth / 2, arm.Half + Beside}) +
                               ", \"zebraHalfSize\": " + Text(Vector2{ZebraDepth / 2, arm.Half}) +
                               ", \"stopObjects\": [\"Signals/" + node.Name + "/Stop\"]}"};
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    Node Roads() {
        Node node{"Roads"};
        node.Components = {"{\"$type\": \"RoadSystem\", \"roads\": " + WriteJson(_plan.Traffic.Roads) +
                           ", \"intersections\": " + WriteJson(_plan.Traffic.Intersections) + "}"};
        return node;
    }

    // Shared by the houses, landmarks and skyline, so they are switched in the same way.
    static constexpr const char* SwitchedByDevelopers = "{\"$type\": \"BuildingMeshRenderDisabler\"}";
    const Plan& _plan;
    float _road, _top;
};

}  // namespace

// The steps depend on their order: traffic and blocks need the streets, and furnishing needs
// blocks and spots. The description is moved into the plan first, so the later steps read it from
// there and not from the parameter.
Plan Plan::Of(city::Description description) {
    Plan plan;
    plan.Description = std::move(description);
    plan.Streets = Streets::Of(plan.Description);
    plan.Traffic = Traffic::Of(plan.Streets, plan.Description.Height);
    plan.Blocks = Blocks::Of(plan.Description, plan.Streets);
    // Points keep the order of the config, and the first match becomes the player's start, so
    // reordering the config moves it. Heights are dropped here.
    for (const game::MissionPointConfig& point :
         Assets::Load<game::PlayerRepositioningConfig>("PlayerRepositioningConfig")->Points.Points)
        if (point.id.starts_with("City")) plan.Spots.push_back(OnGround(point.position));
    plan.Props = Furnish(plan.Description, plan.Streets, plan.Blocks, plan.Spots);
    // Comes after furnishing and before the ground: it changes the blocks, so props are placed
    // while the slots are still open and the ground is built with them closed.
    plan.Blocks.CloseSlots();
    plan.Ground = Ground::Of(plan.Description, plan.Streets, plan.Blocks);
    return plan;
}

Node PeopleOf(const Description& description) {
    Node people{"People"};
    for (const PersonDescription& person : description.People) {
        // Named by kind without a number, so a path into this group is unambiguous just as long as
        // a kind occurs once.
        Node node{person.Kind, person.Kind};
        node.Position = {person.At.x, description.Height + KerbHeight, person.At.y};
        node.Yaw = person.Yaw;
        people.Children.push_back(std::move(node));
    }
    return people;
}

std::vector<Node> NodesOf(const Plan& plan) { return Writer(plan).Write(); }

namespace {

/// The last level of detail that includes it: things visible from far away stay longest.
int LevelOf(const std::string& kind) {
    static const std::set<std::string, std::less<>> high{
        "Lamp",     "Tree",       "StreetTree", "Poplar",     "AutumnTree", "CherryTree",    "GoldenTree",
        "PalmTree", "SlimTree",   "Skip",       "CoveredCar", "Container",  "BlueContainer", "GreenContainer",
        "Kiosk",    "ParkLamp",   "Fountain",   "Hedge",      "Billboard",  "BusStop",       "Slide",
        "Swing",    "GardenShed", "Hoop",       "BallCourt",  "YardPath"},
        low{"Bin", "Hydrant", "Bicycle", "Bollard", "GarbageBags", "Barrel", "Cone"};
    // Kinds in neither list get the middle level, so a new kind works without an entry. A prop
    // shows while its chunk's level is at most this number: a Bin at level 0, a Lamp at 0, 1 and
    // 2.
    return high.contains(kind) ? 2 : low.contains(kind) ? 0 : 1;
}

// Sorts the props into chunks once, in the constructor, and then writes either the world or its
// statistic from that. The chunks hold pointers into the plan's props, so the plan must outlive
// the writer and its list must not change meanwhile.
class WorldWriter {
public:
    explicit WorldWriter(const Plan& plan)
        : _plan(plan),
          _config(*Assets::Load<game::WorldConfig>("WorldConfig")),
          _top(plan.Description.Height + KerbHeight) {
        for (const Prop& prop : plan.Props) {
            // The height counts too, as addresses have three parts: props at one place but at
            // different heights can fall into different chunks.
            const Vector3 at{prop.At.x, _top + prop.Height, prop.At.y};
            _chunks[game::WorldChunkUtility::GetAddress(at, _config.ChunkSize())].push_back(&prop);
        }
    }

    Node World() const {
        Node world{"World"};
        std::string chunks;
        // A chunk exists here just because some prop fell into it, so empty parts of the city get
        // no node. The map's order makes the output independent of the order in which chunks were
        // first met.
        for (const auto& [address, props] : _chunks) {
            Node chunk{NameOf(address)};
            chunk.Position = MiddleOf(address);
            // Breakable things come from separate pools.
            std::string children;
            for (bool isBreakable : {false, true}) {
                const std::string groups = GroupsOf(props, isBreakable);
                // Without this a chunk with nothing breakable would get an empty child, and a path
                // to it.
                if (groups.empty()) continue;
                Node child{isBreakable ? "Breakables" : "Props"};
                child.Components = {std::string("{\"$type\": \"") +
                                    (isBreakable ? "DestroyablePropsChunkChild" : "GameObjectChunkChild") +
                                    "\", \"propsGroupSet\": " + groups + "}"};
                // The path is built from the same names as the nodes: "World/Chunk 0 0 1/Props"
                // for example. The comma is put before later entries, so none trails.
                children += (children.empty() ? "\"World/" : ", \"World/") + chunk.Name + "/" + child.Name + "\"";
                chunk.Children.push_back(std::move(child));
            }
            // The position is written a second time as a field, so a change to the node's position
            // must be made before this line.
            chunk.Components = {"{\"$type\": \"WorldChunk\", \"Config\": \"WorldConfig\", \"childrenSet\": [" +
                                children + "], \"transformPosition\": " + Text(chunk.Position) + "}"};
            chunks += (chunks.empty() ? "\"World/" : ", \"World/") + chunk.Name + "\"";
            world.Children.push_back(std::move(chunk));
        }
        world.Components = {"{\"$type\": \"WorldController\", \"Config\": \"WorldConfig\", \"Chunks\": [" + chunks +
                            "]}"};
        return world;
    }

    /// Counted at places all over the city.
    std::string Statistic() const {
        std::map<std::string, game::PropsStats> all;
        // Fields that depend on the kind are simply set again for further props of that kind; just
        // the amount adds up.
        for (const Prop& prop : _plan.Props) {
            game::PropsStats& stats = all[prop.Kind];
            stats.AssetId = game::GameObjectAssetId("props/" + prop.Kind);
            stats.minimalForLoadingLevel = LevelOf(prop.Kind);
            stats.isDestroyableProps = IsBreakable(prop.Kind);
            ++stats.amount;
        }
        const auto resolver = _config.GetLODLevelResolver();
        // Stands at points 25 m apart, 1.5 m above the pavement, and asks what would be shown from
        // there. The result is an estimate, as places between the points aren't tried.
        for (float x = _plan.Description.Min.x; x < _plan.Description.Max.x; x += 25) {
            for (float z = _plan.Description.Min.y; z < _plan.Description.Max.y; z += 25) {
                std::map<std::string, int> alive;
                for (const auto& [address, props] : _chunks) {
                    // Measured to the chunk's middle and squared, so the props of one chunk share
                    // a level wherever they stand in it.
                    const Vector3 away = MiddleOf(address) - Vector3{x, _top + 1.5f, z};
                    const int level = resolver->GetLodLevel(SquaredLength(away));
                    for (const Prop* prop : props)
                        if (level <= LevelOf(prop->Kind)) ++alive[prop->Kind];
                }
                for (const auto& [kind, count] : alive)
                    all[kind].estimatedPrewarmAmount = std::max(all[kind].estimatedPrewarmAmount, count);
            }
        }
        game::ScenePropsStatistic statistic;
        for (const auto& [kind, stats] : all) statistic.propsStatisticSet.push_back(stats);
        statistic.totalProps = static_cast<int>(_plan.Props.size());
        // Drops the opening brace of the written object so that the type can go in front as its
        // first member. This needs the object to have at least one field, or the comma would be
        // left hanging.
        return "{\"$type\": \"ScenePropsStatistic\"," + WriteJson(statistic).substr(1) + "\n";
    }

private:
    static bool IsBreakable(const std::string& kind) {
        // Decided by the component on the kind's template, so there is no list to keep up here,
        // but the kind must have a template that loads.
        return Templates::Load(kind).Get<game::DestroyableProps>() != nullptr;
    }
    /// JSON; empty when there are none.
    std::string GroupsOf(const std::vector<const Prop*>& props, bool isBreakable) const {
        // Lets the engine's own component group the templates, and keeps just its groups as text.
        // It serves breakable props as well, though World writes those under another component
        // type.
        auto& child = *SceneObject::Create("Props", nullptr, false)->Add<game::GameObjectChunkChild>();
        for (const Prop* prop : props) {
            if (IsBreakable(prop->Kind) != isBreakable) continue;
            child.TryAddTemplate(game::GameObjectAssetId("props/" + prop->Kind),
                                 {Short(Vector3{prop->At.x, _top + prop->Height, prop->At.y}),
                                  {0, Short(Repeat(prop->Yaw, 360)), 0},
                                  Short(prop->Scale),
                                  {}},
                                 LevelOf(prop->Kind));
        }
        return child.propsGroupSet.empty() ? "" : WriteJson(child.propsGroupSet);
    }
    static std::string NameOf(const game::ChunkAddress& address) {
        // World puts this name into paths, so it has to be different for different addresses; the
        // spaces keep 1 11 and 11 1 apart.
        return "Chunk " + std::to_string(address[0]) + " " + std::to_string(address[1]) + " " +
               std::to_string(address[2]);
    }
    Vector3 MiddleOf(const game::ChunkAddress& address) const {
        // Half a chunk is added because the address's position is taken as its low corner.
        return game::WorldChunkUtility::GetPosition(address, _config.ChunkSize()) + _config.ChunkSize() * 0.5f;
    }

    const Plan& _plan;
    const game::WorldConfig& _config;
    float _top;
    std::map<game::ChunkAddress, std::vector<const Prop*>> _chunks;
};

}  // namespace

/// In zones, as cover is only switched on near a fight.
static Node CoverOf(const Bake& bake) {
    constexpr float Zone = 60;  // m
    std::map<std::pair<int, int>, Node> zones;
    for (const Cover& cover : bake.Covers) {
        // Rounds down rather than towards zero, so the zones on both sides of the origin are
        // equally large: x = -10 falls into zone -1, with its middle at -30, and x = 10 into zone
        // 0.
        const std::pair<int, int> address{FloorToInt(cover.At.x / Zone), FloorToInt(cover.At.z / Zone)};
        Node& zone = zones[address];
        zone.Position = {(static_cast<float>(address.first) + 0.5f) * Zone, cover.At.y,
                         (static_cast<float>(address.second) + 0.5f) * Zone};
        Node set{std::to_string(zone.Children.size())};
        set.Position = cover.At - zone.Position;
        set.Components = {"{\"$type\": \"ShelterSetBoxArea\"}"};
        if (cover.IsLoose) set.Components.push_back("{\"$type\": \"DestroyablePropsShelterActivator\"}");
        // Taken by value on purpose: the rounding below changes the nodes, and the bake is
        // constant.
        for (game::BakedShelter shelter : cover.Shelters) {
            for (game::ShelterHideNode& node : shelter.hideNodes) {
                node.position = Short(node.position);
                for (Vector3& place : node.ShootPoints) place = Short(place);
            }
            Node side{std::to_string(set.Children.size())};
            // Relative to the cover, as the side is its child. Plain subtraction is enough because
            // neither the set nor the zone is given a yaw.
            side.Position = shelter.Position - cover.At;
            side.Yaw = YawOf(OnGround(shelter.HideDirection));
            side.Components = {"{\"$type\": \"ShelterController\", \"nodeRadius\": " + Number(shelter.nodeRadius) +
                               ", \"height\": " + Number(shelter.height) +
                               ", \"hideNodes\": " + WriteJson(shelter.hideNodes) + "}"};
            set.Children.push_back(std::move(side));
        }
        zone.Children.push_back(std::move(set));
    }
    Node group{"Cover"};
    // Zones get their numbers here, after they are complete, in the order of their addresses.
    for (auto& [address, zone] : zones) {
        zone.Name = std::to_string(group.Children.size());
        // The radius has to reach the corners of the square zone: half the diagonal of 60 m is
        // 42.43 m, and 60 * 0.71 gives 42.6 m.
        zone.Components = {"{\"$type\": \"ShelterZoneAreaSet\", \"Radius\": " + Number(Zone * 0.71f) + "}"};
        group.Children.push_back(std::move(zone));
    }
    return group;
}

Node CarsOf(const Description& description) {
    Node cars{"Cars"};
    for (const CarDescription& car : description.Cars) {
        Node node{car.Kind + std::to_string(cars.Children.size()), car.Kind};
        // Cars stand at road height, without the kerb that people get.
        node.Position = {car.At.x, description.Height, car.At.y};
        node.Yaw = car.Yaw;
        node.Components = {"{\"$type\": \"ParkedCar\"}",
                           "{\"$type\": \"VehicleDestroyableObject\", \"NeedRestoreTransform\": true}"};
        // A price makes the car one that is for sale: it is no longer free to take and carries the
        // offer. With a price of zero or less it is just parked.
        if (car.Price > 0) {
            node.Components.push_back("{\"$type\": \"CarVehicleController\", \"IsFree\": false}");
            node.Components.push_back("{\"$type\": \"CarAdsIndicatorController\"}");
            node.Components.push_back("{\"$type\": \"OwnCarMark\"}");
            node.Components.push_back(
                "{\"$type\": \"InteractableVehicleOffer\", \"price\": {\"$type\": \"ResourcePrice\", "
                "\"Resources\": [{\"$type\": \"Cash\", \"Amount\": " +
                std::to_string(car.Price) + "}]}}");
        }
        cars.Children.push_back(std::move(node));
    }
    return cars;
}

Node CatcherOf(const Description& description) {
    constexpr float Depth = 40, Thickness = 10;  // m: below everything that people can dive into
    constexpr float Around = 1500;               // m: also below the challenges out at sea
    const Vector2 middle = (description.Min + description.Max) * 0.5f;
    // Adds the margin on both sides, so a city 600 m wide gets a box 3600 m wide.
    const Vector2 size = description.Max - description.Min + Vector2{2 * Around};
    Node catcher{"FallCatcher", "", "UnitDetector"};
    // The depth is absolute, not measured from the road: the box spans -45 m to -35 m.
    catcher.Position = {middle.x, -Depth, middle.y};
    catcher.Components = {"{\"$type\": \"BoxCollider\", \"IsTrigger\": true, \"Size\": " +
                              WriteJson(Vector3{size.x, Thickness, size.y}) + "}",
                          "{\"$type\": \"FallCatcher\"}"};
    return catcher;
}

/// Just below the harbour's water, up to where nobody drives or jumps.
Node SeaOf(const Description& description) {
    constexpr float Surface = -1.9f, Below = 0.9f, Thickness = 4, Reach = 60;  // m from the road's height; m
    const float width = description.Max.x - description.Min.x, height = description.Height + Surface;
    Node sea{"SeaSurface", "", "UnitDetector"};
    // The box's top lies Below under the water, 2.8 m under the road, so a body sinks a little
    // before it is caught. It is 4 m thick and reaches from the quay 60 m out.
    sea.Position = {(description.Min.x + description.Max.x) / 2, height - Below - Thickness / 2,
                    description.Max.y + Reach / 2};
    sea.Components = {"{\"$type\": \"BoxCollider\", \"IsTrigger\": true, \"Size\": " +
                          WriteJson(Vector3{width, Thickness, Reach}) + "}",
                      "{\"$type\": \"FallCatcher\", \"splashHeight\": " + std::to_string(height) + "}"};
    return sea;
}

Node PostsOf(const Bake& bake) {
    Node posts{"Posts"};
    for (const Post& post : bake.Posts) {
        Node node{std::to_string(posts.Children.size())};
        node.Position = post.At;
        node.Yaw = post.Yaw;
        // The id goes into the text as it is, so it must not contain quotes or backslashes.
        node.Components = {"{\"$type\": \"StreetPost\", \"MinimalQualityLevel\": \"Low\", \"Who\": {\"UnitId\": \"" +
                           std::string(post.Who) + "\", \"SetBehaviour\": true, \"BehaviourId\": \"AtPlace\"}}"};
        posts.Children.push_back(std::move(node));
    }
    return posts;
}

std::vector<Node> NodesOf(const Plan& plan, const Bake& bake) {
    // A waypoint's index is also its node's name, so neighbours can be written as paths before
    // their nodes exist. Waypoints must therefore keep the order of the bake.
    const auto nameOf = [](int waypoint) { return "\"Waypoints/" + std::to_string(waypoint) + "\""; };
    Node walkers{"Walkers"};
    walkers.Components = {"{\"$type\": \"NavigationGround\", \"File\": \"navigation/City.nav\"}"};

    Node waypoints{"Waypoints"};
    std::string all;
    for (std::size_t i = 0; i < bake.Waypoints.size(); ++i) {
        const Waypoint& waypoint = bake.Waypoints[i];
        std::string neighbours;
        for (int next : waypoint.Neighbours) neighbours += (neighbours.empty() ? "" : ", ") + nameOf(next);
        Node node{std::to_string(i)};
        node.Position = {waypoint.At.x, plan.Description.Height, waypoint.At.y};
        node.Components = {"{\"$type\": \"NavigationWaypoint\", \"neighbours\": [" + neighbours + "]}"};
        waypoints.Children.push_back(std::move(node));
        all += (all.empty() ? "" : ", ") + nameOf(static_cast<int>(i));
    }
    waypoints.Components = {"{\"$type\": \"NavigationWaypointRepository\", \"waypoints\": [" + all + "]}"};

    Node grid{"Grid"};
    // The cells are a flat list that fits just the start, width and height of the same bake, so
    // these go together.
    grid.Components = {
        "{\"$type\": \"SceneGridInitializer\", \"GridConfig\": \"SceneGridConfig\", "
        "\"NavigationWaypointRepository\": \"Waypoints\", \"Start\": " +
        WriteJson(bake.GridStart) + ", \"Width\": " + std::to_string(bake.GridWidth) +
        ", \"Height\": " + std::to_string(bake.GridHeight) + ", \"Cells\": " + WriteJson(bake.Cells) + "}"};
    // World and Waypoints are named in paths written above, so these groups must stay at the top
    // level under those names.
    return {walkers,
            waypoints,
            grid,
            CoverOf(bake),
            PostsOf(bake),
            CatcherOf(plan.Description),
            SeaOf(plan.Description),
            WorldWriter(plan).World(),
            CarsOf(plan.Description),
            PeopleOf(plan.Description),
            AreasOf(plan.Description)};
}

std::string StatisticOf(const Plan& plan) { return WorldWriter(plan).Statistic(); }

}  // namespace city
