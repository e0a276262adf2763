/*
 * Defines the configured ways to unlock a skin: by a goal, as a progression reward, or with no
 * condition. The common base holds the skin id, and the derived types add what is shown to the
 * player. CharacterSkinUnlockerSet picks the matching unlocker by the dynamic type of each config.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

namespace Metagame {
class IGoalConfig;
}

/// How a skin becomes obtainable.
class ICharacterSkinUnlockerConfig {
public:
    virtual ~ICharacterSkinUnlockerConfig() = default;
    virtual game::CharacterSkinId CharacterSkinId() const = 0;
};
class CharacterSkinUnlockerConfig : public ICharacterSkinUnlockerConfig {
public:
    // The method has the same name as the id type, so the type must be written with game:: inside
    // these classes.
    game::CharacterSkinId CharacterSkinId() const override { return _characterSkinId; }

protected:
    CharacterSkinUnlockerConfig() = default;

private:
    // Has no setter; it is listed in the DESCRIBE entry of this class.
    game::CharacterSkinId _characterSkinId;

    DESCRIBED(CharacterSkinUnlockerConfig)
};

class CharacterSkinGoalUnlockerConfig final : public CharacterSkinUnlockerConfig {
public:
    SpriteAssetId GoalIconId;
    LocalizationId GoalLocalizedDescriptionKey;
    // CharacterSkinUnlockerSet passes on the icon and the key but not this goal; the unlocker gets
    // its goal from ICharacterSkinGoalFactory by skin id.
    std::shared_ptr<Metagame::IGoalConfig> Goal;

    DESCRIBED(CharacterSkinGoalUnlockerConfig)
};
/// For a skin that is the reward of a progression.
class CharacterSkinProgressionRewardUnlockerConfig final : public CharacterSkinUnlockerConfig {
public:
    SpriteAssetId NameIconId;
    LocalizationId LocalizedNameKey;
    LocalizationId LocalizedDescriptionKey;

    DESCRIBED(CharacterSkinProgressionRewardUnlockerConfig)
};
// Has no data beyond the skin id. Its unlocker reports the skin as unlocked from the start and
// needs no record.
class CharacterSkinEmptyUnlockerConfig final : public CharacterSkinUnlockerConfig {
    DESCRIBED(CharacterSkinEmptyUnlockerConfig)
};

struct CharacterSkinUnlockerSetConfig {
    std::vector<std::shared_ptr<ICharacterSkinUnlockerConfig>> Items;  // at most one per skin

    DESCRIBED(CharacterSkinUnlockerSetConfig)
};

}  // namespace game
