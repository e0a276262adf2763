#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "game/metagame/core/ApplicationStoreName.h"
#include "game/metagame/core/QualityLevel.h"
#include "game/metagame/state/ActivityStates.h"
#include "game/metagame/state/CharacterStates.h"
#include "game/metagame/state/InventoryStates.h"
#include "game/metagame/state/OfferStates.h"
#include "game/metagame/state/OtherStates.h"

namespace game {

/// The whole saved game. The save store holds the only one; services change a part in place and ask it to save.
///
/// Members are saved under their names, in this order: neither may change. One missing from a save keeps its default,
/// and one that the game no longer has is skipped. Records and resources in lists and maps are held by shared_ptr, so
/// that code working with one keeps it while the list grows.
struct GameState {
    std::optional<std::string> DeviceId;  // of the installation that started the game
    ApplicationStoreName ApplicationStore = ApplicationStoreName::Apple;
    std::optional<std::string> ClientVersion;  // the one that last updated the save
    bool IsNewFeatureScreenShown = false;
    bool IsGenderSelected = false;
    std::optional<game::QualityLevel> QualityLevel;  // in saves before 0.17.5; now Quality
    QualityState Quality;
    DateTime CreatedAt;
    InventoryState Inventory;
    PlayerState Player;
    MissionChainSetProgressState MissionChainSetProgress;
    EncounterProgressState EncounterProgress;
    FreePlayEventsProgressState FreePlayEventsProgress;
    OutpostProgressState OutpostProgress;
    ChallengeProgressState ChallengeProgress;
    CharacterSetState CharacterSet;
    HeroSquadState HeroesSquad;
    OfferSetState OfferSet;
    TutorialProgressState TutorialProgress;
    InternalStatsState InternalStats;
    WeaponInventorySetState WeaponInventorySet;
    CustomizationInventorySetState CustomizationInventorySet;
    game::ShopState ShopState;
    WorldLootSpawnSetState WorldLootSpawnSet;
    RateUsState RateUs;
    SafeHouseState SafeHouse;
    game::VehiclesProgressState VehiclesProgressState;

    DESCRIBED(GameState)
};

}  // namespace game
