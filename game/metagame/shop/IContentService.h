#pragma once
#include <memory>
#include <vector>

#include "game/metagame/money/ResourceTransactionData.h"

namespace game {

class Game;
class IContent;

/// Everything given to the player goes through here. The caller saves.
class IContentService {
public:
    virtual ~IContentService() = default;
    virtual void ApplyContent(Game& game, const std::vector<std::shared_ptr<IContent>>& contents,
                              const ResourceTransactionData& data) = 0;
    virtual void ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                              const ResourceTransactionData& data) = 0;
    /// These rewards as the player gets them: for one that he already has, its next level or its price in cash.
    virtual std::vector<std::shared_ptr<IContent>> NewOrPaidOut(Game&, std::vector<std::shared_ptr<IContent>> rewards) {
        return rewards;
    }
    /// Whether some of the last cash didn't fit into the player's pockets.
    virtual bool ArePocketsFull() const { return false; }
    /// The contents of the chests granted since the last call.
    virtual std::vector<std::shared_ptr<IContent>> TakeFoundInChests() { return {}; }
};

}  // namespace game
