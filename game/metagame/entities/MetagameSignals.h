/*
 * Defines the plain data structs that the metagame sends through ISignalObserver. Fire derives the
 * key from the static type of its argument, so related signals share their fields through a base
 * struct yet remain distinct messages. Firing one through a reference to its base would therefore
 * send it under the base's key.
 */
#pragma once
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/entities/EquipWeaponReason.h"

namespace game {
using namespace engine;

class IGameMetric;

// These three carry no data; the type is the whole message.
struct RequestSitToVehicleSignal {};
struct UpdateTutorialSignal {};
struct CompleteCampaignLevelCheatSignal {};

struct SkillSignal {
    game::SkillId SkillId;
    int SkillLevel = 0;
};
struct CharacterSkillObtainedSignal : SkillSignal {};
struct GadgetSkillObtainedSignal : SkillSignal {};

struct GadgetSignal {
    game::GadgetId GadgetId;
};
struct GadgetObtainedSignal : GadgetSignal {};
struct GadgetEquippedSignal : GadgetSignal {};
struct GadgetUnequippedSignal : GadgetSignal {};

struct CharacterSignal {
    game::CharacterId CharacterId;
    int CharacterLevel = 0;
};
struct CharacterObtainedSignal : CharacterSignal {};
struct CharacterUpgradedSignal : CharacterSignal {};

struct CharacterSkinObtainedSignal {
    game::CharacterSkinId CharacterSkinId;
    bool operator==(const CharacterSkinObtainedSignal&) const = default;
};
struct CharacterSkinUnlockedSignal {
    std::vector<CharacterSkinId> CharacterSkinIds;
    bool operator==(const CharacterSkinUnlockedSignal&) const = default;
};
struct CharacterSkinSelectedSignal {
    game::CharacterSkinId CharacterSkinId;
    bool operator==(const CharacterSkinSelectedSignal&) const = default;
};

// The metric is borrowed: the pointer is good only while the sender keeps the metric alive, so a
// handler shouldn't store it.
struct GameMetricSignal {
    const IGameMetric* GameMetric = nullptr;
};

struct WeaponObtainedSignal {
    game::WeaponId WeaponId;
    int WeaponAmmo = 0;
    bool PutInPermanentInventory = false;
};
// Repeats the fields of WeaponObtainedSignal without deriving from it, and adds the reason. Set
// Reason explicitly, since the default already names a specific one.
struct ForceWeaponObtainedSignal {
    game::WeaponId WeaponId;
    int WeaponAmmo = 0;
    EquipWeaponReason Reason = EquipWeaponReason::WeaponIsOutOfAmmo;
    bool PutInPermanentInventory = false;
};
struct PlayerHealSignal {
    int HealValue = 0;
};

}  // namespace game
