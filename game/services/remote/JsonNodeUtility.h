/*
 * Reads numbers, vectors and lists out of a parsed JSON tree and builds such a tree from a value.
 * Named reads go through At and vector parts through Item, so these two hold the rule for missing
 * data.
 */
#pragma once
#include <string_view>
#include <vector>

#include "engine/base/JsonTree.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

/// Values of a JSON tree. Missing ones read as 0.
struct JsonNodeUtility {
    static float ToFloat(const JsonValue& node, std::string_view name) { return static_cast<float>(At(node, name)); }
    // The fraction is cut off: 2.9 gives 2 and -2.9 gives -2.
    static int ToInt(const JsonValue& node, std::string_view name) { return static_cast<int>(At(node, name)); }
    template <class Enum> static Enum ToEnum(const JsonValue& node, std::string_view name) {
        return static_cast<Enum>(ToInt(node, name));
    }
    static Vector2 ToVector2(const JsonValue& array) { return {Item(array, 0), Item(array, 1)}; }
    // An array that is too short is filled up with zeros: [5, 7] gives {5, 7, 0}.
    static Vector3 ToVector3(const JsonValue& array) { return {Item(array, 0), Item(array, 1), Item(array, 2)}; }
    static std::vector<int> ToList(const JsonValue& array) {
        std::vector<int> list;
        for (const JsonValue& item : array.Items) list.push_back(static_cast<int>(item.Number));
        return list;
    }
    /// The reverse. Enumerations are written as numbers.
    template <class T> static JsonValue ToJson(const T& value) {
        // The value is written as text and parsed again, so the tree holds just what the writer
        // puts out.
        return JsonValue::Parse(WriteJson(value, {.NumbersForEnums = true}), "value");
    }

private:
    static double At(const JsonValue& node, std::string_view name) {
        const JsonValue* member = node.Find(name);
        return member == nullptr ? 0 : member->Number;
    }
    static float Item(const JsonValue& array, std::size_t index) {
        return index < array.Items.size() ? static_cast<float>(array.Items[index].Number) : 0;
    }
};

}  // namespace game
