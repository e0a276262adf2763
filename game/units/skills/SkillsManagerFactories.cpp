#include "game/units/skills/SkillsManagerFactories.h"

#include "game/common/configs/ConfigProviderService.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/Skill.h"
#include "game/units/UnitPreset.h"
#include "game/units/settings/UnitsSkillsDictionary.h"

namespace game {
namespace {

/// Passes on the actual skills behind everything that he and his gadgets have learnt.
template <class Tell> void ForEachObtained(const UnitsSkillsDictionary* dictionary, ICharacterProvider* characters,
                                           const UnitPreset& preset, const Tell& tell) {
    const SkillsDecoderConfiguration* decoder =
        dictionary == nullptr ? nullptr : dictionary->GetDecoder(preset).decoder;
    if (decoder == nullptr || characters == nullptr) return;
    const std::shared_ptr<Character> character = characters->Get(ConvertId<CharacterId>(preset.Id()));
    if (character == nullptr) return;
    auto decode = [&](const SkillOwner& owner) {
        for (const std::shared_ptr<Skill>& skill : owner.Skills()) {
            tell(decoder->GetDecodedSkill(skill->Id(), skill->Level()));
        }
    };
    decode(*character);
    for (const std::shared_ptr<Gadget>& gadget : character->GadgetSet().EquippedGadgets()) decode(*gadget);
}

}  // namespace

// ---- active ones

void NpcActiveSkillsManagerFactory::Initialize(IActiveSkillsManager& manager, const UnitPreset& preset) {
    for (const ActiveSkillContainer& container : preset.skills.activeSkills) manager.Add(*container.skillModel);
}

PlayerActiveSkillsManagerFactory::PlayerActiveSkillsManagerFactory(IConfigProviderService* configProvider,
                                                                   ICharacterProvider* characterProvider)
    : _unitsSkillsDictionary(configProvider->Get<UnitsSkillsDictionary>()), _characterProvider(characterProvider) {}

void PlayerActiveSkillsManagerFactory::Initialize(IActiveSkillsManager& manager, const UnitPreset& preset) {
    manager.Reset();
    NpcActiveSkillsManagerFactory::Initialize(manager, preset);
    ForEachObtained(_unitsSkillsDictionary, _characterProvider, preset, [&manager](const SkillsStorage& granted) {
        for (const ActiveSkillModel* model : granted.activeSkills) manager.Add(*model);
    });
}

// ---- passive ones

void NpcPassiveSkillsManagerFactory::Initialize(IPassiveSkillsManager& manager, const UnitPreset& preset) {
    manager.Reset();
    for (const PassiveSkillModel* model : preset.skills.passiveSkills) manager.Add(*model);
}

PlayerPassiveSkillsManagerFactory::PlayerPassiveSkillsManagerFactory(IConfigProviderService* configProvider,
                                                                     ICharacterProvider* characterProvider)
    : _unitsSkillsDictionary(configProvider->Get<UnitsSkillsDictionary>()), _characterProvider(characterProvider) {}

void PlayerPassiveSkillsManagerFactory::Initialize(IPassiveSkillsManager& manager, const UnitPreset& preset) {
    NpcPassiveSkillsManagerFactory::Initialize(manager, preset);
    ForEachObtained(_unitsSkillsDictionary, _characterProvider, preset, [&manager](const SkillsStorage& granted) {
        for (const PassiveSkillModel* model : granted.passiveSkills) manager.Add(*model);
    });
}

}  // namespace game
