/*
 * Collects the event names as compile-time strings, so that reporting code shares one spelling and
 * a mistyped name fails to compile. Each constant has the same text as its identifier; renaming
 * one means changing both to keep that so. They are static members of a struct without state, so
 * no object is needed to use them. Whatever receives the events sees only the text, so a changed
 * text counts there as a different event.
 */
#pragma once

namespace game {

/// The names of the events that the game reports.
struct AnalyticEvent {
    // These are pointers to characters: `==` between two of them compares addresses, so compare
    // the text through `std::string_view` or `strcmp`.
    static constexpr const char* AdWatched = "AdWatched";
    static constexpr const char* AdWatchTriggered = "AdWatchTriggered";
    static constexpr const char* AdWatchPaid = "AdWatchPaid";
    static constexpr const char* AdWatchFailed = "AdWatchFailed";
    static constexpr const char* AdLoaded = "AdLoaded";
    static constexpr const char* AdLoadFailed = "AdLoadFailed";
    // Begins with "Ads", not "Ad" followed by the action, so a filter on the prefix "AdWatch"
    // misses it.
    static constexpr const char* AdsWatchedOptimization = "AdsWatchedOptimization";
    // The number is part of the name. Another count needs another event, or figures for different
    // counts would end up under one name.
    static constexpr const char* Watched10RewardedInFirstDay = "Watched10RewardedInFirstDay";
    static constexpr const char* LevelAccepted = "LevelAccepted";
    static constexpr const char* LevelCompleted = "LevelCompleted";
    // Levels, stages and sub-stages have separate names. Of these three, only the stage has a name
    // for failing.
    static constexpr const char* SubStageCompleted = "SubStageCompleted";
    static constexpr const char* StageCompleted = "StageCompleted";
    static constexpr const char* StageFailed = "StageFailed";
    static constexpr const char* BarrelExploded = "BarrelExploded";
    static constexpr const char* RoomEntered = "RoomEntered";
    static constexpr const char* SecretFound = "SecretFound";
    // Shares the prefix "Encounter" with the events below, so a filter on that prefix picks it up
    // together with them.
    static constexpr const char* EncounterPoint404 = "EncounterPoint404";
    static constexpr const char* EncounterActivated = "EncounterActivated";
    static constexpr const char* EncounterAccepted = "EncounterAccepted";
    static constexpr const char* EncounterSkipped = "EncounterSkipped";
    static constexpr const char* EncounterFailed = "EncounterFailed";
    static constexpr const char* EncounterCompleted = "EncounterCompleted";
    static constexpr const char* GameLoaded = "GameLoaded";
    static constexpr const char* LowMemoryDetected = "LowMemoryDetected";
    static constexpr const char* MemoryChangeDetected = "MemoryChangeDetected";
    // Stands apart from the other level events above; look here too when changing that group.
    static constexpr const char* LevelRestarted = "LevelRestarted";
    static constexpr const char* NetworkConnectionErrorPopupShown = "NetworkConnectionErrorPopupShown";
    static constexpr const char* ControlGroup = "ControlGroup";
    static constexpr const char* DebugPanelVisibilityChanged = "DebugPanelVisibilityChanged";
    static constexpr const char* ApplicationLanguageChanged = "ApplicationLanguageChanged";
    static constexpr const char* GoodPerformanceDetected = "GoodPerformanceDetected";
    static constexpr const char* PerformanceTrackingData = "PerformanceTrackingData";
    static constexpr const char* SwitchingGraphicsSettings = "SwitchingGraphicsSettings";
    // The weather pair ends in "Start" and "End", unlike "Started" and "Finished" of the
    // trampoline below. Text written by hand elsewhere has to follow each spelling exactly.
    static constexpr const char* WeatherStart = "WeatherStart";
    static constexpr const char* WeatherEnd = "WeatherEnd";
    // One name covers both directions of the switch, so the name alone doesn't tell whether the
    // music went on or off. The same holds for the sound.
    static constexpr const char* MusicToggled = "MusicToggled";
    static constexpr const char* SoundToggled = "SoundToggled";
    static constexpr const char* BotDead = "BotDead";
    static constexpr const char* PlayerDead = "PlayerDead";
    // Has no counterpart for the end of a cutscene.
    static constexpr const char* CutsceneStart = "CutsceneStart";
    static constexpr const char* GenderMenuOpen = "GenderMenuOpen";
    static constexpr const char* GenderSelected = "GenderSelected";
    static constexpr const char* GenderConfirmed = "GenderConfirmed";
    // The name is the same for whichever screen opens; `ShopOpened` below is a separate event.
    static constexpr const char* ScreenOpened = "ScreenOpened";
    static constexpr const char* ScreenClosed = "ScreenClosed";
    static constexpr const char* MapScrolled = "MapScrolled";
    static constexpr const char* MapRescaled = "MapRescaled";
    static constexpr const char* PlayerMarkerActivated = "PlayerMarkerActivated";
    static constexpr const char* PlayerMarkerDeactivated = "PlayerMarkerDeactivated";
    static constexpr const char* ItemEquipped = "ItemEquipped";
    static constexpr const char* ItemBought = "ItemBought";
    static constexpr const char* RateUsShown = "RateUsShown";
    static constexpr const char* RateUsEnded = "RateUsEnded";
    static constexpr const char* WeaponChanged = "WeaponChanged";
    static constexpr const char* TrampolineStarted = "TrampolineStarted";
    static constexpr const char* TrampolineFinished = "TrampolineFinished";
    static constexpr const char* ItemCollected = "ItemCollected";
    static constexpr const char* PlayerSpawned = "PlayerSpawned";
    // Down and up are separate events, so the direction can be read from the name alone.
    static constexpr const char* QualityDowngraded = "QualityDowngraded";
    static constexpr const char* QualityUpgraded = "QualityUpgraded";
    static constexpr const char* ActivityOffered = "ActivityOffered";
    static constexpr const char* ActivitySelected = "ActivitySelected";
    static constexpr const char* SafeHouseEntered = "SafeHouseEntered";
    static constexpr const char* SafeHouseLeft = "SafeHouseLeft";
    static constexpr const char* CityCashLimited = "CityCashLimited";
    static constexpr const char* CarPurchased = "CarPurchased";
    static constexpr const char* ShopOpened = "ShopOpened";
    static constexpr const char* ButterflyHired = "ButterflyHired";
    static constexpr const char* EventMissionActivated = "EventMissionActivated";
    // The only name of the event mission group that doesn't tell an outcome or a change of state
    // by itself.
    static constexpr const char* EventMissionSubEvent = "EventMissionSubEvent";
    static constexpr const char* EventMissionFailed = "EventMissionFailed";
    static constexpr const char* EventMissionCompleted = "EventMissionCompleted";
    static constexpr const char* PoliceUnitSpawned = "PoliceUnitSpawned";
    // Doesn't begin with "PoliceUnit", so counting by that prefix leaves the helicopters out.
    static constexpr const char* PoliceHelicopterSpawned = "PoliceHelicopterSpawned";
    static constexpr const char* PoliceHelicopterDestroyed = "PoliceHelicopterDestroyed";
};

}  // namespace game
