// expect: no viable conversion from
#include "engine/base/Event.h"

struct Door : engine::Lifetime {
    explicit Door(engine::Event<>& knock) {
        knock.Add([this] { IsOpen = true; });
    }
    bool IsOpen = false;
};
