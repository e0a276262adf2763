#pragma once
#include "engine/base/Type.h"

namespace engine {

/// What a copied pointer points to, for trees whose inner references have to lead into the copy.
class CopyTargets {
public:
    virtual ~CopyTargets() = default;
    /// The object's counterpart as `type`, or itself when it stays shared.
    virtual void* Find(const Type& type, void* object) = 0;
};

/// Copies member by member. What is owned is copied too, and stays shared where it was; assets and nodes are pointed
/// to.
void DeepCopy(const Type& type, const void* from, void* to, CopyTargets* targets = nullptr);
template <class T> T DeepCopy(const T& value) {
    T copy{};
    DeepCopy(TypeOf<T>(), &value, &copy);
    return copy;
}

}  // namespace engine
