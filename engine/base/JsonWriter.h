#pragma once
#include <string>

#include "engine/base/Type.h"

namespace engine {

/// How objects become JSON. Members come in the order of the class; defaults are written, null is left out.
struct JsonStyle {
    int Indent = 0;  // blanks a level; 0: all on one line
    /// The name that stands for an object that is only pointed to; if nullptr or an empty text, the object is written
    /// in place.
    std::string (*NameOf)(const Type& type, const void* object) = nullptr;
    bool NumbersForEnums = false;  // instead of their names; both can be read
};

std::string WriteJson(const Type& type, const void* value, const JsonStyle& style = {});
template <class T> std::string WriteJson(const T& value, const JsonStyle& style = {}) {
    return WriteJson(TypeOf<T>(), &value, style);
}
std::string JsonText(std::string_view text);  // in quotes, with escapes
std::string JsonNumber(double number);        // the shortest text that reads as the same number
std::string JsonNumber(float number);

/// An object whose members no class describes:  JsonObject().Add("unit", unit).Add("amount", 3).Text()
class JsonObject {
public:
    template <class T> JsonObject& Add(std::string_view name, const T& value) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            return AddJson(name, JsonText(value));
        } else if constexpr (std::is_same_v<T, JsonObject>) {
            return AddJson(name, value.Text());
        } else {
            return AddJson(name, WriteJson(value));
        }
    }
    JsonObject& AddJson(std::string_view name, std::string_view json);
    std::string Text() const { return "{" + _members + "}"; }

private:
    std::string _members;
};

}  // namespace engine
