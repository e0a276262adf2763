/*
 * Declares the config-backed gadget lookup that the gadget, its factory and the gadget service
 * share.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/skills/IGadgetConfiguration.h"

namespace game {

// The queries are const and the class adds no fields, so answers depend only on the config and the
// id.
class GadgetConfiguration final : public Implements<IGadgetConfiguration>, ConfigurationReader {
public:
    explicit GadgetConfiguration(IGameConfigProvider* gameConfigProvider) : ConfigurationReader(gameConfigProvider) {}

    bool IsExists(GadgetId gadgetId) const override;
    GadgetFamilyId GetFamily(GadgetId gadgetId) const override;
    CharacterId GetCharacter(GadgetId gadgetId) const override;
    const std::vector<SkillId>& GetDefaultSkills(GadgetId gadgetId) const override;
};

}  // namespace game
