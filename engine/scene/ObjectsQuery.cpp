/*
 * Answers the query with a JSON array, walking down from the roots of the loaded scenes. Find
 * builds the paths on its way and hands each match to Describe. Inactive objects are included,
 * with "active" telling them apart, while templates are left out because their scene isn't listed.
 */
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/container/Query.h"
#include "engine/scene/Scene.h"

// `print objects NAME` describes all objects with that name, or whose path ends like that: "Street/Lamp". Without a
// name, it describes the roots.

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

Json Describe(const SceneObject& object, const std::string& path) {
    Vector3 at = object.GetTransform().Position();
    Json components = Json::array();
    for (const Component* component : object.Components()) components.push_back(component->Class().Name());
    // Rounds to millimetres, in double so that the output stays short: 1.23456 becomes 1235 / 1000
    // = 1.235.
    auto round = [](float metres) { return std::round(metres * 1000.0) / 1000; };
    return {{"path", path},
            {"active", object.IsActiveInHierarchy()},
            {"position", {round(at.x), round(at.y), round(at.z)}},
            {"layer", object.Layer()},
            {"children", object.GetTransform().ChildCount()},
            {"components", std::move(components)}};
}

void Find(const SceneObject& object, const std::string& above, std::string_view wanted, Json& found) {
    std::string path = above + "/" + object.Name();
    // The slash makes only whole names match: "Lamp" finds "/Street/Lamp" but not "/StreetLamp".
    // The path's own leading slash lets roots match as well, and is cut off for the output.
    bool isWanted = wanted.empty() || path.ends_with("/" + std::string(wanted));
    if (isWanted) found.push_back(Describe(object, path.substr(1)));
    // An empty name matches everything, so stopping here is what limits the answer to the roots.
    if (wanted.empty()) return;
    for (int i = 0; i < object.GetTransform().ChildCount(); ++i) {
        Find(object.GetTransform().Child(i)->Object(), path, wanted, found);
    }
}

std::string DescribeObjects(IObjectResolver&, std::string_view name) {
    Json found = Json::array();
    for (const Scene* scene : Scene::Loaded()) {
        for (const SceneObject* root : scene->Roots()) Find(*root, "", name, found);
    }
    return found.dump();
}
const Query s_objects{"objects", "how many objects in the scene have that name, and where the first one is",
                      &DescribeObjects};

}  // namespace
}  // namespace engine
