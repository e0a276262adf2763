/*
 * Describes the content kinds and implements their checks. Kinds that name a character, skin,
 * gadget, skill, vehicle or weapon need an id that isn't empty, and a resource content needs a
 * resource. `ContentOf::Clone` runs the same checks on each clone.
 */
#include "game/metagame/core/Contents.h"

#include "game/common/AssertUtils.h"

namespace game {

// The member lists have to follow the header; a kind without data has an empty one.
DESCRIBE(CharacterContent, CharacterId, Level)
DESCRIBE(CharacterRandomSkillContent)
DESCRIBE(CharacterSkinContent, CharacterSkinId)
DESCRIBE(CharacterSkinProgressionRewardContent, CharacterSkinId)
DESCRIBE(CustomizationItemObtainedContent, CustomizationItemId, CustomizationItemType, IsEquipImmediately)
DESCRIBE(CustomizationItemUnlockerContent, CustomizationItemId)
DESCRIBE(GadgetContent, GadgetId, EquipImmediately)
DESCRIBE(HealContent, HealValue)
DESCRIBE(ResourceContent, Resource)
DESCRIBE(SkillContent, SkillId, Level)
DESCRIBE(TemporaryCharacterContent, CharacterId, Level)
DESCRIBE(TemporarySkillContent, SkillId, Level)
DESCRIBE(VehicleContent, VehicleId)
DESCRIBE(WeaponContent, WeaponId, WeaponAmmo)

void CharacterContent::AfterRead() { AssertUtils::NotEmpty(CharacterId, "characterId"); }
void CharacterSkinContent::AfterRead() { AssertUtils::NotEmpty(CharacterSkinId, "characterSkinId"); }
void CharacterSkinProgressionRewardContent::AfterRead() { AssertUtils::NotEmpty(CharacterSkinId, "characterSkinId"); }
void GadgetContent::AfterRead() { AssertUtils::NotEmpty(GadgetId, "gadgetId"); }
void SkillContent::AfterRead() { AssertUtils::NotEmpty(SkillId, "skillId"); }
void TemporaryCharacterContent::AfterRead() { AssertUtils::NotEmpty(CharacterId, "characterId"); }
void TemporarySkillContent::AfterRead() { AssertUtils::NotEmpty(SkillId, "skillId"); }
void VehicleContent::AfterRead() { AssertUtils::NotEmpty(VehicleId, "vehicleID"); }
void WeaponContent::AfterRead() { AssertUtils::NotEmpty(WeaponId, "weaponId"); }

void ResourceContent::AfterRead() { AssertUtils::NotNull(Resource, "resource"); }
// Leaves the comparison to the other resource. If either side lacks a resource there is no match,
// so a content without one doesn't even match itself.
bool ResourceContent::Grants(const ResourceContent& other) const {
    return Resource != nullptr && other.Resource != nullptr && other.Resource->IsMatch(*Resource);
}
ResourceContent ResourceContent::Copy() const {
    // A default-made content has no resource, so check before calling through the pointer.
    AssertUtils::NotNull(Resource, "resource");
    // Clones the resource too; copying the pointer would let the clone and the original share one
    // amount.
    return ResourceContent(Resource->Clone());
}
// Empty without a resource, so unfilled contents can be printed as well.
std::string ResourceContent::ToString() const { return Resource == nullptr ? "" : Resource->ToString(); }

}  // namespace game
