#pragma once
#include <memory>
#include <utility>

#include "engine/base/Lifetime.h"

namespace engine {

/// Frees at the end of the frame, or at once if no frame loop is running.
void FreeLater(void* object, void (*free)(void*));

/// Owns a Lifetime that isn't a scene object. Its life ends at once, but its memory is freed at the end of the frame,
/// so it may be released from inside its own handlers and steps.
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

/// Like MakeOwned, for an object with several owners, such as a view model. Never use std::make_shared for a Lifetime.
template <class T, class... Args> std::shared_ptr<T> MakeShared(Args&&... args) {
    return MakeOwned<T>(std::forward<Args>(args)...);
}

}  // namespace engine
