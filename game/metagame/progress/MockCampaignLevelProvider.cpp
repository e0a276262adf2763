#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/progress/ICampaignLevelProvider.h"

namespace game {
namespace {

/// The story is told in chains of missions: the campaign has no levels.
class MockCampaignLevelProvider final : public Implements<ICampaignLevelProvider> {
public:
    int CurrentLevel() const override { return 0; }
    int LevelsCompleted() const override { return 0; }
    int CurrentCampaignPlusSideLevel() const override { return 0; }
};

}  // namespace

BINDING(MockCampaignLevelProvider) { builder.BindInterfacesTo<MockCampaignLevelProvider>(); }

}  // namespace game
