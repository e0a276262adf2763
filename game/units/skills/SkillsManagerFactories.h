#pragma once
#include "game/units/skills/IActiveSkillsManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"

namespace game {

class ICharacterProvider;
class IConfigProviderService;
struct UnitsSkillsDictionary;

// These fill a unit's skills each time it comes into play: those of its preset, and for the hero also those that he and
// his gadgets have learnt.

class NpcActiveSkillsManagerFactory : public IActiveSkillsManagerFactory {
public:
    void Initialize(IActiveSkillsManager& manager, const UnitPreset& preset) override;
};
class PlayerActiveSkillsManagerFactory final : public NpcActiveSkillsManagerFactory {
public:
    PlayerActiveSkillsManagerFactory(IConfigProviderService* configProvider, ICharacterProvider* characterProvider);
    void Initialize(IActiveSkillsManager& manager, const UnitPreset& preset) override;

private:
    const UnitsSkillsDictionary* _unitsSkillsDictionary;
    ICharacterProvider* _characterProvider;
};

class NpcPassiveSkillsManagerFactory : public IPassiveSkillsManagerFactory {
public:
    void Initialize(IPassiveSkillsManager& manager, const UnitPreset& preset) override;
};
class PlayerPassiveSkillsManagerFactory final : public NpcPassiveSkillsManagerFactory {
public:
    PlayerPassiveSkillsManagerFactory(IConfigProviderService* configProvider, ICharacterProvider* characterProvider);
    void Initialize(IPassiveSkillsManager& manager, const UnitPreset& preset) override;

private:
    const UnitsSkillsDictionary* _unitsSkillsDictionary;
    ICharacterProvider* _characterProvider;
};

}  // namespace game
