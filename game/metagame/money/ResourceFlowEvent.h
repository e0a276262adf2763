/*
 * Gathers the reason texts for grants and payments: a service puts one of them into the
 * transaction data, and ResourceFlowMediator passes it to the analytics along with the amount.
 */
#pragma once

namespace game {

/// Why something was granted or paid.
struct ResourceFlowEvent {
    // Each text below matches the name of its constant. The mediator passes it on as it stands, so
    // after a change the same reason is reported under another name. Compare by content, as == on
    // these pointers compares addresses.
    static constexpr const char* BuyClothes = "BuyClothes";
    static constexpr const char* BuyAmmo = "BuyAmmo";
    static constexpr const char* BuyVehicle = "BuyVehicle";
    static constexpr const char* CompleteMission = "CompleteMission";
    static constexpr const char* CompleteChallenge = "CompleteChallenge";
    static constexpr const char* CompleteOutpost = "CompleteOutpost";
    static constexpr const char* CompleteEncounter = "CompleteEncounter";
    static constexpr const char* CompleteSideMission = "CompleteSideMission";
    static constexpr const char* ClaimCollectableLoot = "ClaimCollectableLoot";
    static constexpr const char* BuyCashOffer = "BuyCashOffer";
    static constexpr const char* Cheat = "Cheat";
    static constexpr const char* Migration = "Migration";
    static constexpr const char* GameStart = "GameStart";
    static constexpr const char* ObtainCharacter = "ObtainCharacter";
    static constexpr const char* UnlockCharacter = "UnlockCharacter";
    static constexpr const char* ObtainSkin = "ObtainSkin";
    static constexpr const char* DistrictLevel = "DistrictLevel";
    static constexpr const char* ObtainSkill = "ObtainSkill";
    static constexpr const char* DailyReward = "DailyReward";
    static constexpr const char* CashIncome = "CashIncome";
    static constexpr const char* PlayerCashDrop = "PlayerCashDrop";
    static constexpr const char* CashToSafeCashTransfer = "CashToSafeCashTransfer";
    static constexpr const char* BuyProstitute = "BuyProstitute";
};

}  // namespace game
