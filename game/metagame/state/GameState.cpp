#include "game/metagame/state/GameState.h"

namespace game {

DESCRIBE(GameState, DeviceId, ApplicationStore, ClientVersion, IsNewFeatureScreenShown, IsGenderSelected, QualityLevel,
         Quality, CreatedAt, Inventory, Player, MissionChainSetProgress, EncounterProgress, FreePlayEventsProgress,
         OutpostProgress, ChallengeProgress, CharacterSet, HeroesSquad, OfferSet, TutorialProgress, InternalStats,
         WeaponInventorySet, CustomizationInventorySet, ShopState, WorldLootSpawnSet, RateUs, SafeHouse,
         VehiclesProgressState)

}  // namespace game
