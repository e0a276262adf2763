/*
 * Picks the heroes that may be advertised by going through the configured heroes and checking the
 * default skin of each. The result is built anew on each call, in the order of the config, and is
 * empty if no hero qualifies.
 */
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/CharacterConfig.h"
#include "game/metagame/heroes/IPromoCharactersConfiguration.h"

namespace game {
namespace {

class PromoCharactersConfiguration final : public Implements<IPromoCharactersConfiguration>, ConfigurationReader {
public:
    explicit PromoCharactersConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    std::vector<CharacterId> GetPromoCharacters() const override {
        std::vector<CharacterId> ids;
        for (const CharacterConfig& character : *Config().CharacterSet) {
            // Looked up before the check for hidden heroes, so their default skins are looked up
            // too.
            const CharacterSkinConfig& skin = Config().GetCharacterSkinConfig(character.DefaultSkin);
            if (!character.IsHidden && !skin.PromoCharacterIconId.IsMissing()) ids.push_back(character.Id);
        }
        return ids;
    }
};

}  // namespace

// The class is local to this file, so other code gets it through this binding and the interface.
BINDING(PromoCharactersConfiguration) { builder.BindInterfacesTo<PromoCharactersConfiguration>(); }

}  // namespace game
