// expect: pass std::string or std::vector, a view's text may be gone
#include <string_view>

#include "engine/loop/Routine.h"

struct Stage : engine::Lifetime {
    engine::Routine Play(std::string_view) { co_return; }
};
