/*
 * Defines the kinds of content that can be granted, as small value types behind `IContent`.
 * `ContentOf` supplies matching and cloning once for all of them and calls `Grants`, `Copy` and
 * `AfterRead` on the concrete kind, which replaces them by declaring its own. The constructors
 * that take an id or a resource to be checked call `AfterRead` themselves. Default-made contents
 * are unchecked until someone calls it.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/base/Type.h"
#include "game/common/Ids.h"
#include "game/metagame/clothes/CustomizationItemType.h"
#include "game/metagame/core/IContent.h"
#include "game/metagame/core/IResource.h"

namespace game {
using namespace engine;

/// Two contents match when they grant the same thing; amounts and levels don't count. Each kind decides this in
/// `Grants(other)`. `AfterRead` checks constructor arguments, saved values and clones.
template <class Kind, class Marker = IUniqueContent> struct ContentOf : Marker {
    // A content of another kind fails the cast and never matches, even with an equal id: a lent
    // character doesn't match an owned one.
    bool IsMatch(const IContent& other) const override {
        auto* same = dynamic_cast<const Kind*>(&other);
        return same != nullptr && Self().Grants(*same);
    }
    std::shared_ptr<IContent> Clone() const override {
        // `Copy` is looked up in `Kind`, so a kind's own version is used where there is one. The
        // copy constructor runs no check, which is why `AfterRead` follows.
        auto clone = std::make_shared<Kind>(Self().Copy());
        clone->AfterRead();
        return clone;
    }
    // Copies member by member. A kind that holds a pointer to something changeable needs its own
    // `Copy`, or its clones would share it.
    Kind Copy() const { return Self(); }
    // For kinds with nothing to check; a kind with rules hides this with its own version.
    void AfterRead() {}

private:
    // Valid only because each kind passes itself as `Kind`. A kind that named another one here
    // would be cast to a type it isn't.
    const Kind& Self() const { return static_cast<const Kind&>(*this); }
};

// Matching ignores the level: the same character at levels 1 and 5 counts as the same content.
struct CharacterContent final : ContentOf<CharacterContent> {
    CharacterContent() = default;
    CharacterContent(game::CharacterId characterId, int level) : CharacterId(characterId), Level(level) { AfterRead(); }
    bool Grants(const CharacterContent& other) const { return CharacterId == other.CharacterId; }
    void AfterRead();

    // The type is written with `game::` because the member has the same name, which would
    // otherwise change its meaning within the struct.
    game::CharacterId CharacterId;
    int Level = 0;

    DESCRIBED(CharacterContent)
};

/// A skill that the character lacks.
struct CharacterRandomSkillContent final : ContentOf<CharacterRandomSkillContent> {
    // There is no data to compare, so any two of these match.
    bool Grants(const CharacterRandomSkillContent&) const { return true; }

    DESCRIBED(CharacterRandomSkillContent)
};

struct CharacterSkinContent final : ContentOf<CharacterSkinContent> {
    CharacterSkinContent() = default;
    explicit CharacterSkinContent(game::CharacterSkinId characterSkinId) : CharacterSkinId(characterSkinId) {
        AfterRead();
    }
    bool Grants(const CharacterSkinContent& other) const { return CharacterSkinId == other.CharacterSkinId; }
    void AfterRead();

    game::CharacterSkinId CharacterSkinId;

    DESCRIBED(CharacterSkinContent)
};

// Has the same data as `CharacterSkinContent` but is a kind of its own, so the two don't match
// each other even for the same skin.
struct CharacterSkinProgressionRewardContent final : ContentOf<CharacterSkinProgressionRewardContent> {
    CharacterSkinProgressionRewardContent() = default;
    explicit CharacterSkinProgressionRewardContent(game::CharacterSkinId characterSkinId)
        : CharacterSkinId(characterSkinId) {
        AfterRead();
    }
    bool Grants(const CharacterSkinProgressionRewardContent& other) const {
        return CharacterSkinId == other.CharacterSkinId;
    }
    void AfterRead();

    game::CharacterSkinId CharacterSkinId;

    DESCRIBED(CharacterSkinProgressionRewardContent)
};

/// Clothes that the player now owns.
struct CustomizationItemObtainedContent final : ContentOf<CustomizationItemObtainedContent> {
    CustomizationItemObtainedContent() = default;
    // This kind keeps the empty `AfterRead` of `ContentOf`, so the id is taken as it is, here and
    // in clones.
    CustomizationItemObtainedContent(game::CustomizationItemId customizationItemId,
                                     game::CustomizationItemType customizationItemType, bool isEquipImmediately)
        : CustomizationItemId(customizationItemId),
          CustomizationItemType(customizationItemType),
          IsEquipImmediately(isEquipImmediately) {}
    // Only the item counts; its type and whether it is put on at once make no difference.
    bool Grants(const CustomizationItemObtainedContent& other) const {
        return CustomizationItemId == other.CustomizationItemId;
    }

    game::CustomizationItemId CustomizationItemId;
    game::CustomizationItemType CustomizationItemType = game::CustomizationItemType::None;
    bool IsEquipImmediately = false;

    DESCRIBED(CustomizationItemObtainedContent)
};

/// Clothes that the shop sells from now on.
struct CustomizationItemUnlockerContent final : ContentOf<CustomizationItemUnlockerContent> {
    CustomizationItemUnlockerContent() = default;
    explicit CustomizationItemUnlockerContent(game::CustomizationItemId customizationItemId)
        : CustomizationItemId(customizationItemId) {}
    // An unlocked item doesn't match the same item obtained, since that is another kind.
    bool Grants(const CustomizationItemUnlockerContent& other) const {
        return CustomizationItemId == other.CustomizationItemId;
    }

    game::CustomizationItemId CustomizationItemId;

    DESCRIBED(CustomizationItemUnlockerContent)
};

struct GadgetContent final : ContentOf<GadgetContent> {
    GadgetContent() = default;
    explicit GadgetContent(game::GadgetId gadgetId) : GadgetId(gadgetId) { AfterRead(); }
    bool Grants(const GadgetContent& other) const { return GadgetId == other.GadgetId; }
    GadgetContent Copy() const { return GadgetContent(GadgetId); }  // a copy is never equipped immediately
    void AfterRead();

    game::GadgetId GadgetId;
    // Neither constructor sets it, so it has to be assigned afterwards, and again on a clone that
    // needs it.
    bool EquipImmediately = false;

    DESCRIBED(GadgetContent)
};

// Carries the marker `IWorldLootContent` in place of the default `IUniqueContent`, as do the
// resource and weapon contents.
struct HealContent final : ContentOf<HealContent, IWorldLootContent> {
    HealContent() = default;
    explicit HealContent(int healValue) : HealValue(healValue) {}
    // Any two heals match whatever their values, for example 10 and 50.
    bool Grants(const HealContent&) const { return true; }

    int HealValue = 0;

    DESCRIBED(HealContent)
};

// The resource is held through a shared pointer, so a plain C++ copy shares it with the original;
// `Clone` gives a separate one.
struct ResourceContent final : ContentOf<ResourceContent, IWorldLootContent> {
    ResourceContent() = default;
    explicit ResourceContent(std::shared_ptr<IResource> resource) : Resource(std::move(resource)) { AfterRead(); }
    bool Grants(const ResourceContent& other) const;
    ResourceContent Copy() const;
    void AfterRead();
    std::string ToString() const;

    std::shared_ptr<IResource> Resource;

    DESCRIBED(ResourceContent)
};

// As with characters, the level is carried along but not compared.
struct SkillContent final : ContentOf<SkillContent> {
    SkillContent() = default;
    SkillContent(game::SkillId skillId, int level) : SkillId(skillId), Level(level) { AfterRead(); }
    bool Grants(const SkillContent& other) const { return SkillId == other.SkillId; }
    void AfterRead();

    game::SkillId SkillId;
    int Level = 0;

    DESCRIBED(SkillContent)
};

/// Lent until the mission ends.
struct TemporaryCharacterContent final : ContentOf<TemporaryCharacterContent> {
    TemporaryCharacterContent() = default;
    TemporaryCharacterContent(game::CharacterId characterId, int level) : CharacterId(characterId), Level(level) {
        AfterRead();
    }
    // Compares lent characters with each other only; `IsMatch` has already ruled out the other
    // kinds.
    bool Grants(const TemporaryCharacterContent& other) const { return CharacterId == other.CharacterId; }
    void AfterRead();

    game::CharacterId CharacterId;
    int Level = 0;

    DESCRIBED(TemporaryCharacterContent)
};

/// Lent until the mission ends.
struct TemporarySkillContent final : ContentOf<TemporarySkillContent> {
    TemporarySkillContent() = default;
    TemporarySkillContent(game::SkillId skillId, int level) : SkillId(skillId), Level(level) { AfterRead(); }
    bool Grants(const TemporarySkillContent& other) const { return SkillId == other.SkillId; }
    void AfterRead();

    game::SkillId SkillId;
    int Level = 0;

    DESCRIBED(TemporarySkillContent)
};

// Holds nothing but the id, so the copy from `ContentOf` is enough for a clone.
struct VehicleContent final : ContentOf<VehicleContent> {
    VehicleContent() = default;
    explicit VehicleContent(game::VehicleId vehicleId) : VehicleId(vehicleId) { AfterRead(); }
    bool Grants(const VehicleContent& other) const { return VehicleId == other.VehicleId; }
    void AfterRead();

    game::VehicleId VehicleId;

    DESCRIBED(VehicleContent)
};

// The ammunition isn't compared: the same weapon with 10 and with 90 rounds matches. A clone keeps
// the amount.
struct WeaponContent final : ContentOf<WeaponContent, IWorldLootContent> {
    WeaponContent() = default;
    WeaponContent(game::WeaponId weaponId, int weaponAmmo) : WeaponId(weaponId), WeaponAmmo(weaponAmmo) { AfterRead(); }
    bool Grants(const WeaponContent& other) const { return WeaponId == other.WeaponId; }
    void AfterRead();

    game::WeaponId WeaponId;
    int WeaponAmmo = 0;

    DESCRIBED(WeaponContent)
};

}  // namespace game
