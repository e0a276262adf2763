#pragma once
#include <string>
#include <string_view>

#include "engine/base/Errors.h"
#include "engine/base/Type.h"

namespace game {
using namespace engine;

struct SerializationError : Error {
    using Error::Error;
};

class IGameStateSerializer {
public:
    virtual ~IGameStateSerializer() = default;
    template <class T> std::string SerializeToBytes(const T& obj) { return Serialize(TypeOf<T>(), &obj); }
    template <class T> T Deserialize(std::string_view bytes) {
        T value{};
        DeserializeInto(TypeOf<T>(), &value, bytes);
        return value;
    }

protected:
    virtual std::string Serialize(const Type& type, const void* obj) = 0;
    virtual void DeserializeInto(const Type& type, void* value, std::string_view bytes) = 0;
};

}  // namespace game
