#pragma once
#include <string>

#include "game/ui/binding/ViewBase.h"
#include "game/ui/common/CharacterSelectButtonViewModel.h"
#include "game/ui/common/ProgressViews.h"

namespace engine {
class Button;
}

namespace game {

/// A button with a hero's portrait. Follows a model, or is set up by the view around it.
class CharacterSelectButtonView : public ComponentViewBase<CharacterSelectButtonViewModel> {
public:
    const std::string& CharacterId() const { return _characterId; }
    void SetCharacterId(const std::string& characterId) { _characterId = characterId; }
    void SetIcon(const Sprite& sprite);
    void SetLevel(const int& level);
    void SetIsSelected(const bool& isSelected);
    void SetHasUpgrades(const bool& hasUpgrades);
    void SetIsObtained(const bool& isObtained);           // grey until then
    void SetType(const CharacterSelectButtonType& type);  // always shown in colour

protected:
    void Bindings(Binder& bind, CharacterSelectButtonViewModel& model) override;
    void OnBind() override;
    void OnUnbind() override;
    void OnStart() override;

private:
    void RefreshUpgrades();

    Button* selectButton = nullptr;
    Text* levelLabel = nullptr;
    Image* icon = nullptr;
    Transform* selectedImages = nullptr;  // their common parent
    Ref<ProgressView> dnaProgressView;
    Ref<Transform> levelRoot;
    Ref<Transform> upgradeIndicator;
    Transform* availableForDiscoveryForPercentsIndicator = nullptr;
    Transform* availableForDiscoveryInProgressionIndicator = nullptr;
    std::string _characterId;
    bool _isSelected = false, _hasUpgrades = false;
    DESCRIBED(CharacterSelectButtonView)
};

}  // namespace game
