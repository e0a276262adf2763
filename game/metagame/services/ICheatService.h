#pragma once
#include <memory>
#include <vector>

namespace game {

class IContent;
struct CharacterSkinId;
struct SkillId;

/// For testers. Skills and skins are those of the selected hero. Each call saves.
class ICheatService {
public:
    virtual ~ICheatService() = default;
    virtual void ApplyContent(const std::shared_ptr<IContent>& content) = 0;
    virtual void ApplyContent(const std::vector<std::shared_ptr<IContent>>& contents) = 0;
    virtual void UnlockCharacterSkill(SkillId skillId) = 0;
    virtual void LockCharacterSkill(SkillId skillId) = 0;
    virtual void UnlockAllCharacterSkills() = 0;
    virtual void LockAllCharacterSkills() = 0;  // the default ones too
    virtual void UnlockCharacterSkin(CharacterSkinId characterSkinId) = 0;
    virtual void LockCharacterSkin(CharacterSkinId characterSkinId) = 0;
    virtual void UnlockAllCharacterSkins() = 0;
    virtual void LockAllCharacterSkins() = 0;  // except the default one
};

}  // namespace game
