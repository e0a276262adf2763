/*
 * Gives the fixed data of a gadget by its id, including the character it belongs to.
 */
#pragma once
#include <vector>

#include "game/common/Ids.h"

namespace game {

class IGadgetConfiguration {
public:
    virtual ~IGadgetConfiguration() = default;
    virtual bool IsExists(GadgetId gadgetId) const = 0;
    virtual GadgetFamilyId GetFamily(GadgetId gadgetId) const = 0;
    virtual CharacterId GetCharacter(GadgetId gadgetId) const = 0;
    // Returned by reference, so copy the list before changing it.
    virtual const std::vector<SkillId>& GetDefaultSkills(GadgetId gadgetId) const = 0;
};

}  // namespace game
