/*
 * Declares the service through which rewards and purchases reach a game. A caller may pass rewards
 * through NewOrPaidOut first, then grants them with ApplyContent, and afterwards reads
 * ArePocketsFull and TakeFoundInChests to learn how it went. Those two answers are state left
 * behind by grants, so they should be read before another grant changes them.
 */
#pragma once
#include <utility>

#include "engine/container/Implements.h"
#include "engine/container/Lazy.h"
#include "game/metagame/shop/IContentService.h"

namespace game {
using namespace engine;

class ICharacterConfiguration;
class ICharacterProvider;
class ICharacterSkillConfiguration;
class IChestModel;
class IContentAnalyticService;
class IContentModel;
class IGameFeaturesConfiguration;
class IResourceModel;
class IUnitInventoryViewConfiguration;
struct ContentItem;

class ContentService final : public Implements<IContentService> {
public:
    ContentService(IContentModel* contentModel, IResourceModel* resourceModel,
                   IGameFeaturesConfiguration* gameFeaturesConfiguration,
                   IContentAnalyticService* contentAnalyticService, ICharacterProvider* characterProvider,
                   ICharacterConfiguration* characterConfiguration,
                   ICharacterSkillConfiguration* characterSkillConfiguration,
                   IUnitInventoryViewConfiguration* unitInventoryViewConfiguration, Lazy<IChestModel> chestModel)
        : _contentModel(*contentModel),
          _resourceModel(*resourceModel),
          _gameFeaturesConfiguration(*gameFeaturesConfiguration),
          _contentAnalyticService(*contentAnalyticService),
          _characterProvider(*characterProvider),
          _characterConfiguration(*characterConfiguration),
          _characterSkillConfiguration(*characterSkillConfiguration),
          _unitInventoryViewConfiguration(*unitInventoryViewConfiguration),
          _chestModel(chestModel) {}

    void ApplyContent(Game& game, const std::vector<std::shared_ptr<IContent>>& contents,
                      const ResourceTransactionData& data) override;
    void ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                      const ResourceTransactionData& data) override;
    std::vector<std::shared_ptr<IContent>> NewOrPaidOut(Game& game,
                                                        std::vector<std::shared_ptr<IContent>> rewards) override;
    // Tells about the latest Cash grant, including cash found in a chest; grants of other things
    // don't reset it.
    bool ArePocketsFull() const override { return _arePocketsFull; }
    // Hands the list over and leaves an empty one, so each find is reported once.
    std::vector<std::shared_ptr<IContent>> TakeFoundInChests() override { return std::exchange(_foundInChests, {}); }

private:
    void OpenChests(Game& game, const IContent& content, const ResourceTransactionData& data);
    std::shared_ptr<IContent> UseOf(Game& game, const ContentItem& item);
    // Despite the parameter's name, the content needn't be owned: this method checks that itself
    // and returns null for something new.
    std::shared_ptr<IContent> InsteadOf(Game& game, const IContent& owned);  // nullptr: nothing else
    bool IsOwned(Game& game, const IContent& content);
    // Gives back a new object even when nothing is cut, so the model doesn't receive the caller's
    // own.
    std::shared_ptr<IContent> WithinCashLimit(Game& game, const IContent& content);  // nullptr: nothing is left of it

    IContentModel& _contentModel;
    IResourceModel& _resourceModel;
    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
    IContentAnalyticService& _contentAnalyticService;
    ICharacterProvider& _characterProvider;
    ICharacterConfiguration& _characterConfiguration;
    ICharacterSkillConfiguration& _characterSkillConfiguration;
    IUnitInventoryViewConfiguration& _unitInventoryViewConfiguration;
    // Lazy, unlike its neighbours: it is reached only when OpenChests has a chest to open.
    Lazy<IChestModel> _chestModel;
    // Grows over several grants, nested chests included, until TakeFoundInChests empties it.
    std::vector<std::shared_ptr<IContent>> _foundInChests;
    // True when the cash in hand plus the grant went over the limit; landing exactly on it leaves
    // this false.
    bool _arePocketsFull = false;
};

}  // namespace game
