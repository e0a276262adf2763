// expect: The container can't make this class: it needs a public constructor that takes pointers
#include "engine/container/ContainerBuilder.h"

struct IRoads {
    virtual ~IRoads() = default;
};
struct Traffic final : engine::Implements<> {
    explicit Traffic(IRoads& roads) : Roads(roads) {}
    IRoads& Roads;
};
void Bind(engine::ContainerBuilder& builder) { builder.Register<Traffic>().AsSelf(); }
