#pragma once
#include "engine/base/Errors.h"

namespace engine {

/// A service that is resolved on first use: breaks cycles.
template <class T> class Lazy {
public:
    T* operator->() const { Unwritten("Lazy"); }
};

}  // namespace engine
