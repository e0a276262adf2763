#pragma once
#include <memory>

namespace game {

class Skill;
struct SkillId;
struct SkillState;

/// Always returns the same skill for an id, at the highest level ever asked for.
class ISkillFactory {
public:
    virtual ~ISkillFactory() = default;
    virtual bool Knows(SkillId skillId) const = 0;  // a save may hold skills of another version
    virtual std::shared_ptr<Skill> CreateNotObtained(SkillId skillId) = 0;
    virtual std::shared_ptr<Skill> Create(SkillId skillId, int level) = 0;
    virtual std::shared_ptr<Skill> Create(const std::shared_ptr<SkillState>& skillState) = 0;
    virtual void Remove(SkillId skillId) = 0;  // the next request creates a new one
};

}  // namespace game
