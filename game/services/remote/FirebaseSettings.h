#pragma once
#include <string>
#include <string_view>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Settings that may be sent from afar as one JSON object. Numbers, texts, switches, vectors and lists of whole numbers
/// take part; members of other types are left alone.
struct FirebaseSettings {
    template <class T> static std::string GetSettings(const T& settings) { return GetSettings(TypeOf<T>(), &settings); }
    /// What is wrong in it is said in the log, and ends the reading.
    template <class T> static void ParseData(T& settings, std::string_view data) {
        ParseData(TypeOf<T>(), &settings, data);
    }

private:
    static std::string GetSettings(const Type& type, const void* settings);
    static void ParseData(const Type& type, void* settings, std::string_view data);
};

/// Names configuration types after the fields of the object that holds them all; of two fields the first one counts.
class FieldNameConverter {
public:
    explicit FieldNameConverter(const Type& holder) : _holder(holder) {}
    std::string Name(const Type& type) const;                // "none" for others
    const Type* TypeOfName(std::string_view nameKey) const;  // nullptr for others

private:
    const Type& _holder;
};

}  // namespace game
