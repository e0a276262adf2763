#include "engine/container/Implements.h"
#include "game/Analytic/Analytics.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/IContentAnalyticService.h"

namespace game {
namespace {

class ContentAnalyticService final : public Implements<IContentAnalyticService> {
public:
    void CityCashBurned(int amount) override { Analytics::CityCashLimited(amount); }
};

}  // namespace

BINDING(ContentAnalyticService) { builder.BindInterfacesTo<ContentAnalyticService>(); }

}  // namespace game
