#pragma once
#include <string>
#include <string_view>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Settings that can be set remotely as one JSON object. Numbers, texts, switches, vectors and lists of whole numbers
/// are supported; members of other types are ignored.
struct FirebaseSettings {
    template <class T> static std::string GetSettings(const T& settings) { return GetSettings(TypeOf<T>(), &settings); }
    /// Stops at the first error and logs it.
    template <class T> static void ParseData(T& settings, std::string_view data) {
        ParseData(TypeOf<T>(), &settings, data);
    }

private:
    static std::string GetSettings(const Type& type, const void* settings);
    static void ParseData(const Type& type, void* settings, std::string_view data);
};

/// Names configuration types after the fields of the object that holds them all; if two fields match, the first counts.
class FieldNameConverter {
public:
    explicit FieldNameConverter(const Type& holder) : _holder(holder) {}
    std::string Name(const Type& type) const;                // "none" for others
    const Type* TypeOfName(std::string_view nameKey) const;  // nullptr for others

private:
    const Type& _holder;
};

}  // namespace game
