// expect: a closure that is a coroutine captures nothing
#include "engine/loop/Task.h"

void Start(int count) {
    auto play = [count]() -> engine::Task<int> { co_return count; };
    play().Forget();
}
