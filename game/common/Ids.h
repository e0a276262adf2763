/*
 * Gives each kind of id its own type around a text, so that kinds mix only where a conversion is
 * declared. Each struct names itself as the argument of EntityId, which keeps the types apart, and
 * inherits the constructors. Where the same text is used for two kinds, a conversion operator goes
 * through ConvertId, which keeps the text and changes only the type. Implicit operators let an id
 * be passed on directly; explicit ones need a visible cast.
 */
#pragma once
#include <optional>
#include <string_view>

#include "engine/base/TextId.h"

namespace game {
using namespace engine;

/// Converts an id to another kind with the same text; one without a value stays that way.
template <class To> To ConvertId(const TextId& id) {
    // Has to be tested before use: an id without a value has no text to pass on, and dereferencing
    // the empty optional would be undefined.
    std::optional<std::string_view> text = id.Value();
    return text.has_value() ? To(*text) : To::WithoutValue();
}

// Declared ahead, because CharacterId names it as the target of a conversion.
struct UnitId;
struct CharacterId : EntityId<CharacterId> {  // a playable hero
    using EntityId::EntityId;
    // Only declared here, because UnitId is still incomplete and a body couldn't create one yet.
    operator UnitId() const;
};
struct UnitId : EntityId<UnitId> {  // a kind of unit
    using EntityId::EntityId;
    // Explicit, because a hero is also a unit but a unit needn't be a hero, so the caller has to
    // ask for this direction.
    explicit operator CharacterId() const { return ConvertId<CharacterId>(*this); }
};
// UnitId is complete by now, so the body can follow. It needs inline because several source files
// may include this header.
inline CharacterId::operator UnitId() const { return ConvertId<UnitId>(*this); }
struct TutorialEventId : EntityId<TutorialEventId> {
    using EntityId::EntityId;
    operator UnitId() const { return ConvertId<UnitId>(*this); }
};

struct ChallengeId : EntityId<ChallengeId> {
    using EntityId::EntityId;
};
struct MissionId : EntityId<MissionId> {
    using EntityId::EntityId;
    // One way only: a mission id passes as a challenge id, but ChallengeId declares no conversion
    // back.
    operator ChallengeId() const { return ConvertId<ChallengeId>(*this); }
};

struct SpriteAssetId : EntityId<SpriteAssetId> {
    using EntityId::EntityId;
};
struct GadgetId : EntityId<GadgetId> {
    using EntityId::EntityId;
    explicit operator SpriteAssetId() const { return ConvertId<SpriteAssetId>(*this); }  // its icon has the same name
};

// The kinds from here to WorldAreaId declare no conversions of their own; ConvertId can be called
// directly where one is needed.
struct AgentBehaviourId : EntityId<AgentBehaviourId> {  // how an NPC behaves
    using EntityId::EntityId;
};
struct AmmoId : EntityId<AmmoId> {
    using EntityId::EntityId;
};
struct AnalyticEventId : EntityId<AnalyticEventId> {
    using EntityId::EntityId;
};
struct CharacterSkinId : EntityId<CharacterSkinId> {
    using EntityId::EntityId;
};
struct ChestId : EntityId<ChestId> {  // a kind of loot box
    using EntityId::EntityId;
};
struct ContentPackId : EntityId<ContentPackId> {
    using EntityId::EntityId;
};
struct CustomizationItemId : EntityId<CustomizationItemId> {  // a piece of clothing, or a suit
    using EntityId::EntityId;
};
struct DistrictId : EntityId<DistrictId> {
    using EntityId::EntityId;
};
struct DynamicObjectGroupId : EntityId<DynamicObjectGroupId> {  // "NPC", "Cars" …
    using EntityId::EntityId;
};
struct EquipmentId : EntityId<EquipmentId> {
    using EntityId::EntityId;
};
struct GadgetFamilyId : EntityId<GadgetFamilyId> {
    using EntityId::EntityId;
};
struct GameObjectAssetId : EntityId<GameObjectAssetId> {
    using EntityId::EntityId;
};
struct LocalizationId : EntityId<LocalizationId> {  // a term
    using EntityId::EntityId;
};
struct MissionChainId : EntityId<MissionChainId> {
    using EntityId::EntityId;
};
struct OfferId : EntityId<OfferId> {
    using EntityId::EntityId;
};
struct OutpostId : EntityId<OutpostId> {
    using EntityId::EntityId;
};
struct ProgressionCounterId : EntityId<ProgressionCounterId> {
    using EntityId::EntityId;
};
struct SceneId : EntityId<SceneId> {
    using EntityId::EntityId;
};
struct ScriptableObjectAssetId : EntityId<ScriptableObjectAssetId> {  // a configuration asset
    using EntityId::EntityId;
};
struct ShootingTargetId : EntityId<ShootingTargetId> {
    using EntityId::EntityId;
};
struct SideMissionChainId : EntityId<SideMissionChainId> {
    using EntityId::EntityId;
};
struct SkillId : EntityId<SkillId> {
    using EntityId::EntityId;
};
struct VehicleId : EntityId<VehicleId> {
    using EntityId::EntityId;
};
struct VideoClipAssetId : EntityId<VideoClipAssetId> {
    using EntityId::EntityId;
};
struct WeaponId : EntityId<WeaponId> {
    using EntityId::EntityId;
};
struct WorldAreaId : EntityId<WorldAreaId> {
    using EntityId::EntityId;
};

struct InterstitialPlacementName : EntityId<InterstitialPlacementName> {
    using EntityId::EntityId;
    // Declarations only, because the type is incomplete inside its own body and its constants
    // can't be constructed there.
    static const InterstitialPlacementName AfterLevel, LeaveVehicle, CloseMenu, EncounterSkipped, CarRamCompleted,
        CarRamSkipped, Inactive, Again, WeaponChanged, LootCollected, WeaponReload, PropsDestroyed;
};
// With inline, the source files that include this header share one object per constant instead of
// clashing at link time. Each text repeats its constant's name, so a new placement needs a
// declaration above and a definition here.
inline const InterstitialPlacementName InterstitialPlacementName::AfterLevel{"AfterLevel"};
inline const InterstitialPlacementName InterstitialPlacementName::LeaveVehicle{"LeaveVehicle"};
inline const InterstitialPlacementName InterstitialPlacementName::CloseMenu{"CloseMenu"};
inline const InterstitialPlacementName InterstitialPlacementName::EncounterSkipped{"EncounterSkipped"};
inline const InterstitialPlacementName InterstitialPlacementName::CarRamCompleted{"CarRamCompleted"};
inline const InterstitialPlacementName InterstitialPlacementName::CarRamSkipped{"CarRamSkipped"};
inline const InterstitialPlacementName InterstitialPlacementName::Inactive{"Inactive"};
inline const InterstitialPlacementName InterstitialPlacementName::Again{"Again"};
inline const InterstitialPlacementName InterstitialPlacementName::WeaponChanged{"WeaponChanged"};
inline const InterstitialPlacementName InterstitialPlacementName::LootCollected{"LootCollected"};
inline const InterstitialPlacementName InterstitialPlacementName::WeaponReload{"WeaponReload"};
inline const InterstitialPlacementName InterstitialPlacementName::PropsDestroyed{"PropsDestroyed"};

}  // namespace game
