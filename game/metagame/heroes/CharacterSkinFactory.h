/*
 * Declares the factory that turns skin ids or records into CharacterSkin objects. It keeps just a
 * reference to the configuration, which must outlive it, and hands that configuration to each skin
 * it creates.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/heroes/ICharacterSkinFactory.h"

namespace game {
using namespace engine;

class ICharacterSkinConfiguration;

class CharacterSkinFactory final : public Implements<ICharacterSkinFactory> {
public:
    explicit CharacterSkinFactory(ICharacterSkinConfiguration* characterSkinConfiguration);

    bool Knows(CharacterSkinId characterSkinId) const override;
    std::shared_ptr<CharacterSkin> Create(CharacterSkinId characterSkinId) override;
    std::shared_ptr<CharacterSkin> Create(const std::shared_ptr<CharacterSkinState>& characterSkinState) override;

private:
    ICharacterSkinConfiguration& _characterSkinConfiguration;
};

}  // namespace game
