/*
 * Declares a query for the skills that a character set could obtain next. The caller passes the
 * set, the order of preference and a count with each call.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

class CharacterSet;
class Skill;

enum class SkillPriorityOrder { SelectedHeroCheap, AllHeroesCheap, AllHeroesRandomWithCap, AllHeroesMixed };
// The enumerators are listed a second time here, so a change to the enum has to be made in both
// places.
DESCRIBE_ENUM(SkillPriorityOrder, SelectedHeroCheap, AllHeroesCheap, AllHeroesRandomWithCap, AllHeroesMixed)

/// Which skills could be obtained next.
class ICharacterPrioritizedSkillsModel {
public:
    virtual ~ICharacterPrioritizedSkillsModel() = default;
    virtual std::vector<std::shared_ptr<Skill>> GetAvailablePrioritizedSkills(const CharacterSet& characterSet,
                                                                              SkillPriorityOrder skillPriorityOrder,
                                                                              int skillCount) = 0;
};

}  // namespace game
