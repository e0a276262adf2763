#pragma once
#include "engine/base/DeepCopy.h"

namespace game {

struct ObjectCloner {
    /// Also copies everything the object owns; assets and scene objects are shared.
    template <class T> static T DeepClone(const T& object) { return engine::DeepCopy(object); }
};

}  // namespace game
