/*
 * Implements the tree queries for any owner type, with the derived class telling which skills
 * belong to an owner and whether its tree is open. The configuration's child lists are turned into
 * a graph, and the graph gives the parents to check. Nodes serve for structure, while progress is
 * read from the owner. Being unlocked depends on the direct parents, whereas obtaining a skill
 * requires the whole line above it.
 */
#pragma once
#include <unordered_map>

#include "engine/container/Implements.h"
#include "game/metagame/skills/ISkillConfigurationBase.h"
#include "game/metagame/skills/Skill.h"
#include "game/metagame/skills/SkillSlot.h"

namespace game {
using namespace engine;

/// A skill can be obtained once all skills leading to it are. An owner's tree is built once; what the owner has is
/// checked each time.
template <class TOwner, class IModel> class SkillTreeModelBase : public Implements<IModel> {
public:
    using Skills = std::vector<std::shared_ptr<Skill>>;

    Skills GetAllSkills(const TOwner& owner) override {
        Skills skills;
        // Skills the owner lacks are included at level 0.
        for (SkillId skillId : GetAllSkillIds(owner)) skills.push_back(owner.FindOrCreateNotObtainedSkill(skillId));
        return skills;
    }
    Skills GetUnlockedSkills(const TOwner& owner) override {
        if (!IsOpen(owner)) return {};
        Skills skills = GetAllSkills(owner);
        // Skills already obtained stay in the list if their parents are obtained, and roots stay
        // because they have no parents.
        std::erase_if(skills, [&](const auto& skill) { return !IsUnlocked(owner, skill); });
        return skills;
    }
    bool CanObtainSkill(const TOwner& owner, SkillId skillId) override {
        AssertUtils::NotEmpty(skillId, "skillId");
        if (!IsOpen(owner) || !Owns(owner, skillId)) return false;
        const DAGraph<Skill>& tree = BuildSkillTree(owner);
        Skills line{owner.FindOrCreateNotObtainedSkill(skillId)};
        if (IsObtained(owner, *line.front())) return false;
        // The list grows during the walk, so it is indexed: push_back can invalidate iterators. In
        // a chain A, B, C, asking for C checks B and then A, so an unobtained A refuses C even if
        // B is obtained.
        for (std::size_t i = 0; i < line.size(); ++i) {
            for (const auto& parent : tree.GetIncomingNodes(line[i])) {
                if (!IsObtained(owner, *parent)) return false;
                line.push_back(parent);
            }
        }
        return true;
    }
    std::vector<SkillSlot> GetRootSkills(const TOwner& owner) override {
        std::vector<SkillSlot> slots;
        for (const auto& root : BuildSkillTree(owner).GetRootNodes()) {
            slots.emplace_back(owner.FindOrCreateNotObtainedSkill(root->Id()), IsOpen(owner));
        }
        return slots;
    }
    std::vector<SkillSlot> GetChildSkills(const TOwner& owner, SkillId skillId) override {
        AssertUtils::NotEmpty(skillId, "skillId");
        if (!Owns(owner, skillId)) return {};
        std::vector<SkillSlot> slots;
        for (const auto& child : BuildSkillTree(owner).GetOutgoingNodes(owner.FindOrCreateNotObtainedSkill(skillId))) {
            // The other parents count too: a child of A and B stays locked while B is missing,
            // even when reached from A.
            slots.emplace_back(owner.FindOrCreateNotObtainedSkill(child->Id()), IsUnlocked(owner, child));
        }
        return slots;
    }

    const DAGraph<Skill>& BuildSkillTree(const TOwner& owner) {
        // The key is the id, so different objects for the same owner share a tree. A later change
        // of the child lists doesn't reach a tree that is already built.
        auto known = _skillTreeCache.find(owner.Id());
        if (known != _skillTreeCache.end()) return known->second;
        DAGraph<Skill> tree;
        for (SkillId skillId : GetAllSkillIds(owner)) {
            Skills children;
            for (SkillId child : _skillConfigurationBase.GetChildSkills(skillId)) {
                children.push_back(owner.FindOrCreateNotObtainedSkill(child));
            }
            tree.AddNode(owner.FindOrCreateNotObtainedSkill(skillId), children);
        }
        // References to elements of an unordered_map survive later insertions, so the result can
        // be returned by reference.
        return _skillTreeCache.emplace(owner.Id(), std::move(tree)).first->second;
    }

protected:
    explicit SkillTreeModelBase(ISkillConfigurationBase& skillConfigurationBase)
        : _skillConfigurationBase(skillConfigurationBase) {}
    virtual std::vector<SkillId> GetAllSkillIds(const TOwner& owner) const = 0;
    virtual bool Owns(const TOwner& owner, SkillId skillId) const = 0;  // an error for a skill that nobody has
    virtual bool IsOpen(const TOwner& owner) const = 0;                 // the roots can be obtained

private:
    // The factory may have created another skill for the id since the tree was built.
    static bool IsObtained(const TOwner& owner, const Skill& node) {
        // A missing skill and one at level 0 both count as not obtained.
        std::shared_ptr<Skill> skill = owner.FindSkill(node.Id());
        return skill != nullptr && skill->IsObtained();
    }
    bool IsUnlocked(const TOwner& owner, const std::shared_ptr<Skill>& node) {
        for (const auto& parent : BuildSkillTree(owner).GetIncomingNodes(node)) {
            if (!IsObtained(owner, *parent)) return false;
        }
        return true;
    }

    ISkillConfigurationBase& _skillConfigurationBase;
    // The key type is whatever the owner's Id returns, and it needs a standard hash and equality.
    std::unordered_map<decltype(std::declval<const TOwner&>().Id()), DAGraph<Skill>> _skillTreeCache;
};

}  // namespace game
