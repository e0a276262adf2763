/*
 * Hands the described config to AdjustAnalytics as soon as the component is created, between two
 * funnel events.
 */
#include "engine/scene/Component.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/services/statistics/AdjustAnalytics.h"
#include "game/services/statistics/AdjustEventsConfig.h"

namespace game {
namespace {

/// Starts the attribution service before there is anything to report.
class AdjustBootstraper : public Component {
protected:
    void OnCreated() override {
        TechFunnelLogger::WriteEvent("StartAdjust.Begin");
        // Without a config the start is left out, but both funnel events are still written.
        if (adjustEventsConfig != nullptr) AdjustAnalytics::Initialize(adjustEventsConfig);
        TechFunnelLogger::WriteEvent("StartAdjust.End");
    }

private:
    const AdjustEventsConfig* adjustEventsConfig = nullptr;
    DESCRIBED(AdjustBootstraper)
};
DESCRIBE(AdjustBootstraper, adjustEventsConfig)

}  // namespace
}  // namespace game
