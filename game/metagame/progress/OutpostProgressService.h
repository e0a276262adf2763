/*
 * Declares the service that tracks which outposts were found, changes their status and pays their
 * rewards. One class implements both the ordinary and the cheat interface, so ExploreAll and
 * ForgetAll work on the same cached list as the other calls.
 */
#pragma once
#include <optional>

#include "engine/container/Implements.h"
#include "game/metagame/progress/IOutpostProgressService.h"

namespace game {
using namespace engine;

class IContentService;
class IGameStateStorage;
class IOutpostConfigurationSet;

class OutpostProgressService final : public Implements<IOutpostProgressService, IOutpostCheatsProgressService> {
public:
    // The pointers are dereferenced at once and not owned: none may be null, and their objects
    // must outlive the service.
    OutpostProgressService(IGameStateStorage* gameStateStorage, IOutpostConfigurationSet* outpostConfigurationSet,
                           IContentService* contentService)
        : _gameStateStorage(*gameStateStorage),
          _outpostConfigurationSet(*outpostConfigurationSet),
          _contentService(*contentService) {}

    // Refers to the live list: TryExplore may reallocate it and ForgetAll empties it, so iterators
    // must not be kept across those calls.
    const std::vector<std::shared_ptr<Outpost>>& ExploredOutposts() override { return Explored(); }
    bool TryExplore(OutpostId id, OutpostStatus beginStatus) override;
    void SetStatus(OutpostId id, OutpostStatus status) override;
    std::shared_ptr<Outpost> Get(OutpostId id) override;
    int GetCompletedOutpostAmount() override;
    void CompleteMission() override;
    bool TryCollectReward(OutpostId id, std::vector<std::shared_ptr<IContent>>& reward) override;
    void ExploreAll() override;
    void ForgetAll() override;

private:
    // Use this instead of the field, which has no value before the first call.
    std::vector<std::shared_ptr<Outpost>>& Explored();

    IGameStateStorage& _gameStateStorage;
    IOutpostConfigurationSet& _outpostConfigurationSet;
    IContentService& _contentService;
    std::optional<std::vector<std::shared_ptr<Outpost>>> _exploredOutposts;  // read from the saved game when needed
};

}  // namespace game
