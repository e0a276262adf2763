#include "tools/city/SceneWriter.h"

#include <cmath>

#include "engine/base/JsonWriter.h"
#include "engine/base/Random.h"

namespace city {
namespace {

std::string Number(float value) { return JsonNumber(std::round(value * 1000) / 1000 + 0.0f); }
std::string Text(Vector3 v) { return "[" + Number(v.x) + ", " + Number(v.y) + ", " + Number(v.z) + "]"; }

class Writer {
public:
    explicit Writer(const Plan& plan)
        : _plan(plan), _road(plan.Description.Height), _top(plan.Description.Height + KerbHeight) {}

    std::vector<Node> Write() {
        return {Ground(), Walls(), Houses(), Landmarks(), Skyline(), Signals(), Props(), Roads(), Spots()};
    }

private:
    Vector3 OnPavement(Vector2 at, float height = 0) const { return {at.x, _top + height, at.y}; }

    Node Ground() {
        Node group{"Ground", "", "Environment"};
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

    /// Nobody sees them; they keep the player in the city.
    Node Walls() {
        Node walls{"Walls", "", "Ignore Raycast"};
        const Vector2 low = _plan.Description.Min, high = _plan.Description.Max, size = high - low,
                      middle = (low + high) * 0.5f;
        constexpr float Tall = 80, Thick = 4;
        const auto add = [&](Vector2 at, Vector2 extent) {
            walls.Components.push_back(
                "{\"$type\": \"BoxCollider\", \"Centre\": " + Text({at.x, _top + Tall / 2, at.y}) +
                ", \"Size\": " + Text({extent.x, Tall, extent.y}) + "}");
        };
        for (float side : {-1.0f, 1.0f}) {
            add({middle.x + side * (size.x + Thick) / 2, middle.y}, {Thick, size.y + 2 * Thick});
            add({middle.x, middle.y + side * (size.y + Thick) / 2}, {size.x, Thick});
        }
        return walls;
    }

    Node Houses() {
        Node group{"Houses"};
        for (const HousePlot& house : _plan.Blocks.Houses) {
            Node node{std::to_string(house.Seed), "House"};
            node.Position = OnPavement(house.Ground.Middle);
            node.Yaw = YawOf(house.Ground.Forward);
            std::string plan =
                "{\"$type\": \"House\", \"Plan\": {\"Style\": " + JsonText(house.Style) +
                ", \"Size\": " + Text({house.Ground.HalfSize.x * 2, house.Height, house.Ground.HalfSize.y * 2}) +
                ", \"Seed\": " + std::to_string(house.Seed);
            if (house.ShopsRight) plan += ", \"ShopsRight\": true";
            if (!house.Sign.empty()) plan += ", \"Sign\": " + JsonText(house.Sign);
            node.Components = {plan + "}}", "{\"$type\": \"BoxCollider\"}"};
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    Node Landmarks() {
        Node group{"Landmarks"};
        for (const LandmarkDescription& landmark : _plan.Description.Landmarks) {
            Node node{landmark.Kind + std::to_string(group.Children.size()), landmark.Kind};
            node.Position = OnPavement(landmark.At);
            node.Yaw = landmark.Yaw;
            node.Scale = landmark.Scale;
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    /// Pale houses behind the last row, so that streets don't end in the air.
    Node Skyline() {
        RandomGenerator random(_plan.Description.Seed + 99);
        const auto between = [&](float low, float high) {
            return low + (high - low) * static_cast<float>(random.NextDouble());
        };
        ShapeModel model;
        const Vector2 low = _plan.Description.Min, high = _plan.Description.Max;
        const auto add = [&](Vector2 at) {
            const Vector3 size{between(16, 34), between(18, 62), between(16, 30)};
            Shape house;
            house.Look = Surface::Wall;
            house.Amount = static_cast<float>(random.Next(1, 5));
            house.Position = {std::round(at.x), _road + size.y / 2, std::round(at.y)};
            house.Size = size;
            house.Main = random.Next(0, 2) == 0 ? Color{0.78f, 0.74f, 0.68f, 1} : Color{0.62f, 0.68f, 0.74f, 1};
            house.Second = {0.86f, 0.83f, 0.78f, 1};
            model.Shapes.push_back(house);
        };
        for (float away : {34.0f, 85.0f, 150.0f}) {
            for (float x = low.x - away; x < high.x + away; x += between(30, 48))
                add({x, low.y - away - between(0, 25)});
            for (float y = low.y; y < high.y - 20; y += between(30, 48)) {
                add({low.x - away - between(0, 25), y});
                add({high.x + away + between(0, 25), y});
            }
        }
        Node node{"Skyline", "", "Environment"};
        node.Components = {"{\"$type\": \"ShapeRenderer\", \"CastsShadow\": false, \"Model\": " + WriteJson(model) +
                           "}"};
        return node;
    }

    Node Signals() {
        Node group{"Signals"};
        for (const TrafficSignal& signal : _plan.Traffic.Signals) {
            const Crossing& crossing = _plan.Streets.Crossings[static_cast<std::size_t>(signal.Crossing)];
            const Arm& arm = crossing.Arms[static_cast<std::size_t>(signal.Arm)];
            const float lanes =
                static_cast<float>(_plan.Streets.Stretches[static_cast<std::size_t>(arm.Stretch)].Lanes);
            // At the kerb beside those who arrive, its arm over their lanes.
            constexpr float Ahead = 0.3f, Beside = 0.6f;
            Node node{std::to_string(group.Children.size()), "TrafficLight"};
            node.Position =
                OnPavement(crossing.At + arm.Out * (arm.SetBack + Ahead) + LeftOf(arm.Out) * (arm.Half + Beside));
            node.Yaw = YawOf(RightOf(arm.Out));
            // What cars that drive by themselves stop at.
            Node stop{"Stop", "", "CarStopSignal"};
            stop.Position = {Ahead - StopLine, 0.8f - KerbHeight, arm.Half + Beside - lanes * LaneWidth / 2};
            stop.Components = {"{\"$type\": \"BoxCollider\", \"IsTrigger\": true, \"Size\": " +
                               Text({0.3f, 1.2f, lanes * LaneWidth}) + "}"};
            node.Children.push_back(std::move(stop));
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    Node Props() {
        Node group{"Props"};
        for (const Prop& prop : _plan.Props) {
            Node node{prop.Kind, prop.Kind};
            node.Position = OnPavement(prop.At, prop.Height);
            node.Yaw = prop.Yaw;
            node.Scale = prop.Scale;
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

    Node Spots() {
        Node group{"Spots"};
        for (const SpotDescription& spot : _plan.Description.Spots) {
            Node node{spot.Name};
            node.Position = OnPavement(spot.At);
            node.Yaw = spot.Yaw;
            group.Children.push_back(std::move(node));
        }
        return group;
    }

    const Plan& _plan;
    float _road, _top;
};

}  // namespace

Plan Plan::Of(city::Description description) {
    Plan plan;
    plan.Description = std::move(description);
    plan.Streets = Streets::Of(plan.Description);
    plan.Traffic = Traffic::Of(plan.Streets, plan.Description.Height);
    plan.Blocks = Blocks::Of(plan.Description, plan.Streets);
    plan.Props = Furnish(plan.Description, plan.Streets, plan.Blocks);
    plan.Ground = Ground::Of(plan.Description, plan.Streets, plan.Blocks);
    return plan;
}

std::vector<Node> NodesOf(const Plan& plan) { return Writer(plan).Write(); }

}  // namespace city
