/*
 * Turns trees of nodes into the scene's JSON text. WriteScene writes the outer array and calls
 * Write for each root; Write appends the node to the shared string and calls itself for the
 * children, one space deeper.
 */
#include "tools/city/Node.h"

#include <cmath>

#include "engine/base/JsonWriter.h"

namespace city {
namespace {

// Rounds to three decimals. Adding 0 turns a negative zero into a plain one, so -0.0002 is written
// like 0.
std::string Number(float value) { return JsonNumber(std::round(value * 1000) / 1000 + 0.0f); }

// Fields that hold Node's defaults are left out, so a reader must assume the same values.
void Write(std::string& text, const Node& node, int depth) {
    text += std::string(static_cast<std::size_t>(depth), ' ') + "{\"name\": " + JsonText(node.Name);
    if (!node.Template.empty()) text += ", \"template\": " + JsonText(node.Template);
    if (!node.Layer.empty()) text += ", \"layer\": " + JsonText(node.Layer);
    if (!node.Tag.empty()) text += ", \"tag\": " + JsonText(node.Tag);
    if (!node.IsActive) text += ", \"active\": false";
    if (node.Position != Vector3{0})
        text += ", \"position\": [" + Number(node.Position.x) + ", " + Number(node.Position.y) + ", " +
                Number(node.Position.z) + "]";
    if (node.Yaw != 0) text += ", \"rotation\": [0, " + Number(node.Yaw) + ", 0]";
    if (node.Scale != Vector3{1})
        text +=
            ", \"scale\": [" + Number(node.Scale.x) + ", " + Number(node.Scale.y) + ", " + Number(node.Scale.z) + "]";
    const char* between = ", \"components\": [";
    // The first round also opens the array. Components are JSON already and go in unquoted.
    for (const std::string& component : node.Components) text += between + component, between = ", ";
    if (!node.Components.empty()) text += "]";
    between = ", \"children\": [\n";
    for (const Node& child : node.Children) {
        text += between;
        Write(text, child, depth + 1);
        between = ",\n";
    }
    text += node.Children.empty() ? "}" : "]}";
}

}  // namespace

std::string WriteScene(const std::vector<Node>& roots) {
    std::string text = "[";
    for (const Node& root : roots) {
        text += text.size() > 1 ? ",\n" : "\n";
        Write(text, root, 1);
    }
    return text + "]\n";
}

}  // namespace city
