// expect: a coroutine belongs to a class with a Lifetime
#include "engine/loop/Task.h"

struct Stage {
    int Kills = 0;
    engine::Task<> Play() { co_return; }
};
