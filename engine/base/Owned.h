#pragma once
#include <memory>
#include <utility>

#include "engine/base/Lifetime.h"

namespace engine {

/// Frees at the end of the frame, or at once when no frame loop runs.
void FreeLater(void* object, void (*free)(void*));

/// Owns a Lifetime that is not a scene object. Its life ends at once; its memory is freed at the end of the frame, so
/// it may be let go from inside its own handlers and steps.
struct EndThenFree {
    template <class T> void operator()(T* object) const {
        object->EndLife();
        FreeLater(object, [](void* ended) { delete static_cast<T*>(ended); });
    }
};
template <class T> using Owned = std::unique_ptr<T, EndThenFree>;
template <class T, class... Args> Owned<T> MakeOwned(Args&&... args) {
    return Owned<T>(new T(std::forward<Args>(args)...));
}

/// As MakeOwned, for an object that several hold, a view model for instance; never std::make_shared for a Lifetime.
template <class T, class... Args> std::shared_ptr<T> MakeShared(Args&&... args) {
    return MakeOwned<T>(std::forward<Args>(args)...);
}

}  // namespace engine
