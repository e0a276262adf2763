// expect: a coroutine's parameters are values or Ref<T>: a reference may be gone when it goes on
#include <string>

#include "engine/loop/Task.h"

struct Stage : engine::Lifetime {
    engine::Task<> Play(const std::string&) { co_return; }
};
