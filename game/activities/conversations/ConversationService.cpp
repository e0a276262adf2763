#include "engine/base/Format.h"
#include "engine/loop/Waits.h"
#include "game/activities/conversations/IConversationService.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/configs/ConfigurationException.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/heroes/CharacterSkin.h"
#include "game/metagame/heroes/ICharacterProvider.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/screens/conversation/ConversationScreenViewModel.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/stats/IUnitStats.h"

namespace game {
namespace {

/// Runs one conversation at a time, on its own screen.
class ConversationService final : public Implements<IConversationService, IConversationProvider> {
public:
    explicit ConversationService(IUINavigator* uiNavigator) : _uiNavigator(uiNavigator) {}
    const ConversationId& CurrentConversationId() const override { return _currentConversationId; }

    Task<> ShowConversation(ConversationId conversationId) override {
        _currentConversationId = conversationId;
        _isConversationScreenHidden = false;
        // Subscribes before showing it, as a conversation without lines ends at once.
        _screenViewModel = _uiNavigator->Provider().GetScreen<ConversationScreenViewModel>();
        _screenViewModel->Hide().AddListener({this, &ConversationService::CompleteConversation});
        _uiNavigator->Show<ConversationScreenViewModel>();
        co_await Until{[this] { return _isConversationScreenHidden; }};
    }

private:
    void CompleteConversation(CompleteAction) {
        _screenViewModel->Hide().RemoveListener({this, &ConversationService::CompleteConversation});
        _isConversationScreenHidden = true;
    }

    IUINavigator* _uiNavigator;
    ConversationId _currentConversationId;
    ConversationScreenViewModel* _screenViewModel = nullptr;
    bool _isConversationScreenHidden = false;
};

/// Names and portraits of speakers. If a speaker has no portrait in the requested mood, it uses the next best one.
class ConversationInfoProvider final : public Implements<IConversationInfoProvider> {
public:
    ConversationInfoProvider(IPlayerProvider* playerProvider, IAssetDatabase* assetDatabase,
                             IUnitNamesConfiguration* unitNamesConfig, ICharacterProvider* characterProvider)
        : _playerProvider(playerProvider),
          _assetDatabase(assetDatabase),
          _unitNamesConfig(unitNamesConfig),
          _characterProvider(characterProvider) {}

    std::string GetUnitName(bool isPlayer, const UnitId& unitId) const override {
        if (!isPlayer) return _unitNamesConfig->GetUnitName(unitId);
        return _playerProvider->Player()->Stats()->Preset()->localizedName.Text();
    }
    Sprite GetUnitIcon(bool isPlayer, const UnitId& unitId, const EmotionId& emotion) const override {
        if (!isPlayer) return GetSprite(unitId, emotion, "NPC");
        const UnitId hero = _playerProvider->Player()->Stats()->Preset()->Id();
        const auto skin = _characterProvider->Get(CharacterId(hero.Text()))->CurrentSkin();
        if (Sprite worn; skin != nullptr && _assetDatabase->TryGetSprite(skin->HeroSquadIconId(), worn)) return worn;
        return GetSprite(hero, emotion, "Orvane");
    }

private:
    Sprite GetSprite(const UnitId& unitId, const EmotionId& emotionId, const std::string& defaultUnit) const {
        const std::string defaultEmotion = "Default";
        const std::string unit(unitId.Text()), emotion(emotionId.Text());
        for (const std::string& id :
             {unit + emotion, unit + defaultEmotion, defaultUnit + emotion, defaultUnit + defaultEmotion}) {
            if (Sprite sprite; _assetDatabase->TryGetSprite(SpriteAssetId(id), sprite)) return sprite;
        }
        throw ConfigurationException(Format("Can't find {0} with id {1}{2}", "SpriteAsset", unit, emotion));
    }

    IPlayerProvider* _playerProvider;
    IAssetDatabase* _assetDatabase;
    IUnitNamesConfiguration* _unitNamesConfig;
    ICharacterProvider* _characterProvider;
};

}  // namespace

BINDING(ConversationService) { builder.BindInterfacesTo<ConversationService>(); }
BINDING(ConversationInfoProvider) { builder.Bind<IConversationInfoProvider, ConversationInfoProvider>(); }

}  // namespace game
