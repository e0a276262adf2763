#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"

namespace game {
namespace {

/// The game can be played offline too, so nothing is checked while it runs.
class NoInternetChecker final : public Implements<INeedInitialize> {
public:
    void Initialize() override {}
};

}  // namespace

BINDING(NoInternetChecker) { builder.BindInterfacesTo<NoInternetChecker>(); }

}  // namespace game
