/*
 * Picks which obtainable skills to put forward, by lowest price or by chance under a price cap.
 * Skills are gathered from the selected character or from the obtained ones, filtered by
 * CanObtainSkill(), and then sorted by level-up price or shuffled. The cheapest skill over the
 * obtained characters is the base of the cap in both random modes. Nothing is kept between calls.
 */
#include "game/metagame/heroes/CharacterPrioritizedSkillsModel.h"

#include <algorithm>

#include "game/common/Binding.h"
#include "game/common/EnumerableExtensions.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/metagame/core/IPrice.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSet.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/money/PriceComparerFactory.h"
#include "game/metagame/skills/ICharacterSkillTreeModel.h"
#include "game/metagame/skills/Skill.h"

namespace game {

BINDING(CharacterPrioritizedSkillsModel) {
    builder.Bind<ICharacterPrioritizedSkillsModel, CharacterPrioritizedSkillsModel>();
}

namespace {

using Skills = std::vector<std::shared_ptr<Skill>>;

constexpr float RandomCap = 5;  // times the cheapest price

Skills SortByPrice(Skills skills) {
    PriceComparer compare = PriceComparerFactory::Create(SortOrder::Ascending);
    // The comparer is three-way, so a negative result means cheaper. The stable sort keeps skills
    // of equal price in the order in which they were collected.
    std::stable_sort(skills.begin(), skills.end(), [&](const auto& a, const auto& b) {
        return compare(a->LevelUpPrice().get(), b->LevelUpPrice().get()) < 0;
    });
    return skills;
}

float CashPriceOf(const Skill& skill) {
    return static_cast<float>(PriceComparerFactory::CashOf(skill.LevelUpPrice().get()));
}

Skills PickAtRandom(Skills skills, const Skill& cheapest) {
    // With a cheapest price of 10 the cap is 50: skills at 40 or exactly 50 stay, and one at 60 is
    // dropped before the shuffle.
    const float cap = RandomCap * CashPriceOf(cheapest);
    std::erase_if(skills, [&](const auto& skill) { return CashPriceOf(*skill) > cap; });
    return EnumerableExtensions::Shuffle(skills, RandomServiceProvider::GetDefault());
}

Skills First(Skills skills, int count) {
    // The count is raised to 0 before the cast, because -1 as an unsigned size would be huge and
    // keep everything. A count of 10 with 3 skills keeps 3.
    skills.resize(std::min(skills.size(), static_cast<std::size_t>(std::max(count, 0))));
    return skills;
}

}  // namespace

CharacterPrioritizedSkillsModel::CharacterPrioritizedSkillsModel(ICharacterSkillTreeModel* characterSkillTreeModel,
                                                                 ICharacterProvider* characterProvider)
    : _characterSkillTreeModel(AssertUtils::NotNull(characterSkillTreeModel, "characterSkillTreeModel")),
      _characterProvider(AssertUtils::NotNull(characterProvider, "characterProvider")) {}

Skills CharacterPrioritizedSkillsModel::AvailableOf(const std::shared_ptr<Character>& character) const {
    // The selected character may be null, which then counts as having no skills.
    if (character == nullptr) return {};
    Skills skills = _characterSkillTreeModel.GetAllSkills(*character);
    std::erase_if(skills,
                  [&](const auto& skill) { return !_characterSkillTreeModel.CanObtainSkill(*character, skill->Id()); });
    return skills;
}

Skills CharacterPrioritizedSkillsModel::CheapestOfAll() const {
    Skills all;
    for (const auto& character : _characterProvider.GetObtained()) {
        Skills skills = AvailableOf(character);
        all.insert(all.end(), skills.begin(), skills.end());
    }
    return SortByPrice(std::move(all));
}

Skills CharacterPrioritizedSkillsModel::GetAvailablePrioritizedSkills(const CharacterSet& characterSet,
                                                                      SkillPriorityOrder skillPriorityOrder,
                                                                      int skillCount) {
    if (skillPriorityOrder == SkillPriorityOrder::SelectedHeroCheap) {
        return First(SortByPrice(AvailableOf(characterSet.SelectedCharacter())), skillCount);
    }
    const Skills all = CheapestOfAll();
    // The cases below read all.front(), so an empty list has to leave first.
    if (all.empty()) return {};
    switch (skillPriorityOrder) {
        case SkillPriorityOrder::AllHeroesCheap:
            return First(all, skillCount);
        case SkillPriorityOrder::AllHeroesRandomWithCap:
            return First(PickAtRandom(all, *all.front()), skillCount);
        case SkillPriorityOrder::AllHeroesMixed: {
            // Starts with the cheapest skill of all heroes and adds at most one random skill of
            // the selected character, capped by that same cheapest price. The id check keeps the
            // cheapest skill from appearing twice.
            Skills result{all.front()};
            for (const auto& skill : PickAtRandom(AvailableOf(characterSet.SelectedCharacter()), *all.front())) {
                if (skill->Id() == all.front()->Id()) continue;
                result.push_back(skill);
                break;
            }
            return result;
        }
        default:
            return {};
    }
}

}  // namespace game
