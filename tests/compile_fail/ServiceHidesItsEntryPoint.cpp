// expect: An interface of this service extends one that the container calls
#include "game/common/LifetimeScopeBuilder.h"

struct IClock : game::INeedInitialize {};
struct Clock final : engine::Implements<IClock> {
    void Initialize() override {}
};

void Bind(game::LifetimeScopeBuilder& builder) { builder.BindInterfacesTo<Clock>(); }
