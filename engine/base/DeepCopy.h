#pragma once
#include "engine/base/Type.h"

namespace engine {

/// Where copied pointers lead, for trees whose inner references must point into the copy.
class CopyTargets {
public:
    virtual ~CopyTargets() = default;
    /// The object's counterpart as `type`, or the object itself if it stays shared.
    virtual void* Find(const Type& type, void* object) = 0;
};

/// Copies member by member. Owned objects are copied too, and stay shared where they were; pointers to assets and nodes
/// stay as they are.
void DeepCopy(const Type& type, const void* from, void* to, CopyTargets* targets = nullptr);
template <class T> T DeepCopy(const T& value) {
    T copy{};
    DeepCopy(TypeOf<T>(), &value, &copy);
    return copy;
}

}  // namespace engine
