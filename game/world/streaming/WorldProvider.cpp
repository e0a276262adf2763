#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/world/streaming/IWorld.h"

namespace game {
namespace {

class WorldProvider final : public Implements<IWorldProvider, IWorldStorage> {
public:
    IWorld* Current() const override { return _current.Get(); }
    void SetCurrent(IWorld* world) override { _current = world; }

private:
    Ref<IWorld> _current;  // destroyed with its scene
};

}  // namespace

BINDING(WorldProvider) { builder.BindInterfacesTo<WorldProvider>(); }

}  // namespace game
