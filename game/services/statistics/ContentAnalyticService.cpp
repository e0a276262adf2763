/*
 * Forwards the amount of burned city cash unchanged to the static Analytics functions, so a caller
 * needs just the injected interface.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/services/IContentAnalyticService.h"

namespace game {
namespace {

class ContentAnalyticService final : public Implements<IContentAnalyticService> {
public:
    void CityCashBurned(int amount) override { Analytics::CityCashLimited(amount); }
};

}  // namespace

BINDING(ContentAnalyticService) { builder.BindInterfacesTo<ContentAnalyticService>(); }

}  // namespace game
