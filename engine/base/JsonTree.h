#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A JSON value as a tree, for formats that aren't plain objects. Keeps the authored order, and its place for messages.
struct JsonValue {
    enum class Kind { Null, Bool, Number, Text, List, Object };
    Kind Is = Kind::Null;
    bool Flag = false;
    double Number = 0;
    std::string Text;
    std::vector<JsonValue> Items;
    std::vector<JsonValue> Members;
    std::string Name;  // of a member
    int Line = 0;
    std::string Source;  // as written, to be read as an object

    const JsonValue* Find(std::string_view name) const;  // the last one of that name
    static JsonValue Parse(std::string_view text, const std::string& file);
};

}  // namespace engine
