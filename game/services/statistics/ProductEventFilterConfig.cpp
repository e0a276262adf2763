#include "game/services/statistics/ProductEventFilterConfig.h"

namespace game {

DESCRIBE(Tier2EventFilterSettings, ExcludeCountries, excludedAnalyticEvents)
DESCRIBE_DERIVED(Tier3EventFilterSettings, Tier2EventFilterSettings, ExcludeUserSamples)
DESCRIBE(ProductEventFilterConfig, Tier2, Tier3)

}  // namespace game
