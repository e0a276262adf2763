#include "engine/base/Format.h"
#include "engine/loop/Waits.h"
#include "game/Features/Conversations/IConversationService.h"
#include "game/Infrastructure/AssetFactory/AssetDatabase.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Navigation/IUINavigator.h"
#include "game/UI_Implementations/Screens/Conversation/ConversationScreenViewModel.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Stats/IUnitStats.h"
#include "game/Units/Player/IPlayerProvider.h"
#include "game/Units/UnitPreset.h"
#include "game/Velmora/Common/Metagame/Configuration/ConfigurationException.h"

namespace game {
namespace {

/// One talk at a time, on its own screen.
class ConversationService final : public Implements<IConversationService, IConversationProvider> {
public:
    explicit ConversationService(IUINavigator* uiNavigator) : _uiNavigator(uiNavigator) {}
    const ConversationId& CurrentConversationId() const override { return _currentConversationId; }

    Task<> ShowConversation(ConversationId conversationId) override {
        _currentConversationId = conversationId;
        _isConversationScreenHidden = false;
        // Before it is shown: one without lines is over at once.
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

/// Who has no portrait or no such mood in it gets the next best one.
class ConversationInfoProvider final : public Implements<IConversationInfoProvider> {
public:
    ConversationInfoProvider(IPlayerProvider* playerProvider, IAssetDatabase* assetDatabase,
                             IUnitNamesConfiguration* unitNamesConfig)
        : _playerProvider(playerProvider), _assetDatabase(assetDatabase), _unitNamesConfig(unitNamesConfig) {}

    std::string GetUnitName(bool isPlayer, const UnitId& unitId) const override {
        if (!isPlayer) return _unitNamesConfig->GetUnitName(unitId);
        return std::string(_playerProvider->Player()->Stats()->Preset()->localizedName.Value().value_or(""));
    }
    Sprite GetUnitIcon(bool isPlayer, const UnitId& unitId, const EmotionId& emotion) const override {
        return isPlayer ? GetSprite(_playerProvider->Player()->Stats()->Preset()->Id(), emotion, "Orvane")
                        : GetSprite(unitId, emotion, "NPC");
    }

private:
    Sprite GetSprite(const UnitId& unitId, const EmotionId& emotionId, const std::string& defaultUnit) const {
        const std::string defaultEmotion = "Default";
        const std::string unit(unitId.Value().value_or("")), emotion(emotionId.Value().value_or(""));
        for (const std::string& id :
             {unit + emotion, unit + defaultEmotion, defaultUnit + emotion, defaultUnit + defaultEmotion}) {
            if (Sprite sprite; _assetDatabase->TryGetSprite(SpriteAssetId(id), sprite)) return sprite;
        }
        throw ConfigurationException(Format("Can't find {0} with id {1}{2}", "SpriteAsset", unit, emotion));
    }

    IPlayerProvider* _playerProvider;
    IAssetDatabase* _assetDatabase;
    IUnitNamesConfiguration* _unitNamesConfig;
};

}  // namespace

BINDING(ConversationService) { builder.BindInterfacesTo<ConversationService>(); }
BINDING(ConversationInfoProvider) { builder.Bind<IConversationInfoProvider, ConversationInfoProvider>(); }

}  // namespace game
