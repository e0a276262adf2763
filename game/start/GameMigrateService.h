/*
 * Declares the migration of saved games behind IGameMigrateService, so callers know only Migrate.
 * The private methods fall into two groups: steps named in the Steps table, which run depending on
 * the save's version, and checks that run each time. They pass the working state along as an
 * argument, so the service itself remembers nothing between calls.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/services/IGameMigrateService.h"

namespace game {
using namespace engine;

class ICharacterConfiguration;
class IContentPackConfiguration;
class IContentService;
class IDefaultUnitInventoryConfiguration;
class IGameConfiguration;
class IGameStateStorage;
class IQualitySettingsConfiguration;
class IUnitInventoryConfiguration;
struct CharacterState;

/// Runs every step that is newer than the save, then stamps the program's version into it. If a step fails, the save
/// stays unchanged.
class GameMigrateService final : public Implements<IGameMigrateService> {
public:
    // The services are kept as references, so they must outlive this object.
    GameMigrateService(IGameStateStorage* gameStateStorage, ICharacterConfiguration* characterConfiguration,
                       IDefaultUnitInventoryConfiguration* defaultUnitInventoryConfiguration,
                       IGameConfiguration* gameConfiguration, IContentPackConfiguration* contentPackConfiguration,
                       IContentService* contentService, IQualitySettingsConfiguration* qualitySettingsConfiguration,
                       IUnitInventoryConfiguration* unitInventoryConfiguration);

    // Changes the object behind the pointer, which must not be null, and saves it. Throws if no
    // playable hero can be provided.
    void Migrate(const std::shared_ptr<GameState>& gameState) override;

private:
    using State = std::shared_ptr<GameState>;
    // Run has the signature shared by all steps, so a new step needs a method of this form and a
    // row in the table.
    struct Step {
        const char* Version;
        void (GameMigrateService::*Run)(const State& state);
    };
    static const Step Steps[];

    void Repair(const State& state);
    static void FindLastPlace(GameState& state);
    void EnsureHero(const State& state);
    void EnsureSkin(CharacterState& character) const;
    // Defined in the .cpp file, so it can be used only there.
    template <class Content> void GrantOfStartPack(const State& state, const char* details);
    void RestartStory(const State& state);
    void RenameHero(const State& state);
    void GrantStartClothes(const State& state);
    void ForgetWorldLoot(const State& state);
    void RenameFirstChain(const State& state);
    void ForgetOutposts(const State& state);
    void ForgetChallenges(const State& state);
    void ForgetCompletedChallenges(const State& state);
    void TurnQualityLevelIntoIndex(const State& state);
    void MoveCashToSafeHouse(const State& state);
    void ForgetInterstitialTokens(const State& state);

    IGameStateStorage& _gameStateStorage;
    ICharacterConfiguration& _characterConfiguration;
    IDefaultUnitInventoryConfiguration& _defaultUnitInventoryConfiguration;
    IGameConfiguration& _gameConfiguration;
    IContentPackConfiguration& _contentPackConfiguration;
    IContentService& _contentService;
    IQualitySettingsConfiguration& _qualitySettingsConfiguration;
    IUnitInventoryConfiguration& _unitInventoryConfiguration;
};

}  // namespace game
