#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/shop/IContentService.h"

namespace game {
using namespace engine;

class IContentAnalyticService;
class IContentModel;
class IGameFeaturesConfiguration;
class IResourceModel;

class ContentService final : public Implements<IContentService> {
public:
    ContentService(IContentModel* contentModel, IResourceModel* resourceModel,
                   IGameFeaturesConfiguration* gameFeaturesConfiguration,
                   IContentAnalyticService* contentAnalyticService)
        : _contentModel(*contentModel),
          _resourceModel(*resourceModel),
          _gameFeaturesConfiguration(*gameFeaturesConfiguration),
          _contentAnalyticService(*contentAnalyticService) {}

    void ApplyContent(Game& game, const std::vector<std::shared_ptr<IContent>>& contents,
                      const ResourceTransactionData& data) override;
    void ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                      const ResourceTransactionData& data) override;

private:
    std::shared_ptr<IContent> WithinCashLimit(Game& game, const IContent& content);  // nullptr: nothing is left of it

    IContentModel& _contentModel;
    IResourceModel& _resourceModel;
    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
    IContentAnalyticService& _contentAnalyticService;
};

}  // namespace game
