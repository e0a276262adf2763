/*
 * Replaces the granting of contents by a list of texts, so a test can check what was asked for and
 * why without a real inventory. The overload for one content goes through the one for several, so
 * both leave the same kind of entry.
 */
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

/// Grants nothing, but records the requests: "CompleteMission 2" for two contents with that reason.
struct GrantRecorder final : Implements<IContentService> {
    void ApplyContent(Game&, const std::vector<std::shared_ptr<IContent>>& contents,
                      const ResourceTransactionData& data) override {
        if (IsBroken) throw Error("broken");
        // Reason and Details must both be set. Details follow the count without a space: reason
        // "Test", one content and details "x" give "Test 1x".
        Grants.push_back(*data.Reason + " " + std::to_string(contents.size()) + *data.Details);
    }
    void ApplyContent(Game& game, const std::shared_ptr<IContent>& content,
                      const ResourceTransactionData& data) override {
        ApplyContent(game, std::vector{content}, data);
    }
    // Hands over the list and leaves it empty, so a second call returns nothing.
    std::vector<std::shared_ptr<IContent>> TakeFoundInChests() override { return std::exchange(FoundInChests, {}); }
    bool ArePocketsFull() const override { return PocketsFull; }

    std::vector<std::string> Grants;
    std::vector<std::shared_ptr<IContent>> FoundInChests;
    bool IsBroken = false, PocketsFull = false;
};

}  // namespace game
