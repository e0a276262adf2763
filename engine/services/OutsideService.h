#pragma once
#include <memory>
#include <utility>

#include "engine/base/Lifetime.h"
#include "engine/base/Owned.h"
#include "engine/loop/FrameLoop.h"

namespace engine {

/// A service outside the game: a store, an ad network. On a desktop a simple stand-in replaces it, which behaves like
/// the real one and answers late, never inside the call. Tests use versions they control themselves, from
/// tests/engine/services/ScriptedServices.h.
template <class T> class OutsideService : public Lifetime {
public:
    virtual ~OutsideService() = default;
    static T& Current() {
        static const ResetHook reset{[] { Use(nullptr); }};
        if (s_current == nullptr) s_current = T::MakeEveryday().release();
        return *s_current;
    }
    /// Replaces the current one; nothing: a new stand-in.
    static void Use(Owned<T> other) { Owned<T>(std::exchange(s_current, other.release())).reset(); }

private:
    static inline T* s_current = nullptr;  // lives until the program ends
};

}  // namespace engine
