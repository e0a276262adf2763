#include "tools/city/Areas.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/JsonWriter.h"

namespace city {
namespace {

constexpr float Low = -20, High = 120;  // m

/// Its collider only defines the size: it is switched off, so nothing has to be tested against it.
Node AreaOf(const std::string& name, Vector2 from, Vector2 to) {
    const Vector2 middle = (from + to) * 0.5f;
    Node area{name};
    area.Position = {middle.x, (Low + High) / 2, middle.y};
    area.Components = {"{\"$type\": \"BoxCollider\", \"enabled\": false, \"IsTrigger\": true, \"Size\": " +
                           WriteJson(Vector3{to.x - from.x, High - Low, to.y - from.y}) + "}",
                       "{\"$type\": \"BoxWorldArea\", \"Id\": " + JsonText(name) + "}"};
    return area;
}

const DistrictDescription& DistrictAt(const Description& description, Vector2 place) {
    return *std::min_element(description.Districts.begin(), description.Districts.end(),
                             [&](const DistrictDescription& a, const DistrictDescription& b) {
                                 return Distance(a.At, place) < Distance(b.At, place);
                             });
}

}  // namespace

Node AreasOf(const Description& description) {
    constexpr float Step = 30;  // m; districts consist of strips this wide
    Node areas{"Areas"};
    const Vector2 end = description.Max;
    for (float z = description.Min.y; z < end.y && !description.Districts.empty(); z += Step) {
        const DistrictDescription* former = nullptr;
        Vector2 from{description.Min.x, z};
        for (float x = from.x; x < end.x; x += Step) {
            const DistrictDescription& here = DistrictAt(description, {x + Step / 2, z + Step / 2});
            if (former && &here != former) {
                areas.Children.push_back(AreaOf(former->Name, from, {x, std::min(z + Step, end.y)}));
                from.x = x;
            }
            former = &here;
        }
        areas.Children.push_back(AreaOf(former->Name, from, {end.x, std::min(z + Step, end.y)}));
    }
    areas.Children.push_back(AreaOf("Walkable", description.Min, description.Max));
    return areas;
}

}  // namespace city
