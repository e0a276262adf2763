#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class Formatting { None, Indented };

/// Configuration objects as self-contained JSON: assets are written in place, not by name.
class IDataSerializer {
public:
    virtual ~IDataSerializer() = default;
    template <class T> std::string Serialize(const T& value, Formatting formatting = Formatting::None) {
        return Write(TypeOf<T>(), &value, formatting);
    }
    template <class T> std::unique_ptr<T> Deserialize(std::string_view text) {
        auto value = std::make_unique<T>();
        Read(TypeOf<T>(), value.get(), text);
        return value;
    }

protected:
    virtual std::string Write(const Type& type, const void* value, Formatting formatting) = 0;
    virtual void Read(const Type& type, void* value, std::string_view text) = 0;
};

}  // namespace game
