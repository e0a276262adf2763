#pragma once
#include "engine/base/DeepCopy.h"

namespace game {

struct ObjectCloner {
    /// With copies of all that it owns; assets and objects of the scene are the same ones.
    template <class T> static T DeepClone(const T& object) { return engine::DeepCopy(object); }
};

}  // namespace game
