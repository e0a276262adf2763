/*
 * Describes the fixed data of heroes, looked up by hero id and in some cases also by level, apart
 * from what a player has made of them.
 */
#pragma once
#include <memory>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IPrice;
struct Stat;

/// The playable heroes. Hidden ones are left out.
class ICharacterConfiguration {
public:
    virtual ~ICharacterConfiguration() = default;
    virtual int GetMaxLevel(CharacterId characterId) const = 0;
    virtual float GetBaseDamage(CharacterId characterId) const = 0;
    // Returned by reference, so the implementation has to keep the list alive after the call;
    // GetAllSkins gives the caller a list of its own.
    virtual const std::vector<SkillId>& GetDefaultSkills(CharacterId characterId) const = 0;
    virtual CharacterSkinId GetDefaultSkin(CharacterId characterId) const = 0;
    virtual std::vector<CharacterSkinId> GetAllSkins(CharacterId characterId) const = 0;  // works for hidden heroes too
    virtual std::shared_ptr<IPrice> GetLevelUpPrice(CharacterId characterId, int currentLevel) const = 0;
    virtual const std::vector<Stat>& GetStats(CharacterId characterId, int level) const = 0;
    virtual const std::vector<VideoClipAssetId>& GetPreviewVideos(CharacterId characterId) const = 0;
    // HeroSquad asks this for each saved member and shows only those that exist.
    virtual bool IsExists(CharacterId characterId) const = 0;
    virtual std::vector<CharacterId> GetAllCharacters() const = 0;
};

}  // namespace game
