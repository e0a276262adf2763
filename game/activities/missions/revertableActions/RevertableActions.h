/*
 * Declares paired changes for a stage, each behind the same Invoke and Revert. An action gets its
 * services and values when constructed and changes the game in Invoke; what it must remember for
 * Revert stays in its fields, so the same object has to be kept for both calls. Weapons and music
 * are passed on to wrappers, which do the swapping and restoring themselves. Services and windows
 * are held as plain pointers that the actions don't own.
 */
#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/render/Environment.h"
#include "game/activities/missions/revertableActions/IRevertableAction.h"
#include "game/activities/missions/revertableActions/PlayerTemporaryInventoryWrapper.h"
#include "game/activities/missions/revertableActions/SoundtrackWrapper.h"
#include "game/units/attributes/UnitAttribute.h"

namespace game {
using namespace engine;

class IGameRenderService;
class IPassiveSkillsManager;
class IUnit;
class IWeaponInventoryService;
struct IWindowProvider;
struct InputPopupViewModel;
struct PassiveSkillModel;
struct IWindowViewModelBase;

// Applies a list of attributes to one unit. The result of TryApply isn't kept, so Revert tries to
// remove the whole list.
class AddAttributeRevertableAction final : public IRevertableAction {
public:
    AddAttributeRevertableAction(IUnit* unit, std::vector<UnitAttribute> attributes);
    void Invoke() override;
    void Revert() override;  // removes them even if the unit had them before

private:
    Ref<IUnit> _unit;
    std::vector<UnitAttribute> _attributes;
};

// Adds passive skills to a unit. The models are held as pointers and used by both Add and Remove,
// so they must live until Revert.
class AddPassiveSkillsRevertableAction final : public IRevertableAction {
public:
    AddPassiveSkillsRevertableAction(IUnit* unit, std::vector<const PassiveSkillModel*> passiveSkills);
    void Invoke() override;
    void Revert() override;

private:
    IPassiveSkillsManager* _passiveSkillsManager;
    std::vector<const PassiveSkillModel*> _passiveSkills;
};

struct ChangeFogRevertableActionConfig {
    Color FogColor;
    float StartChangeFogDuration = 0;  // s
    float EndChangeFogDuration = 0;    // s

    DESCRIBED(ChangeFogRevertableActionConfig)
};
/// Changes the fog during a stage. The colour keeps fading even if the action itself no longer exists.
class ChangeFogRevertableAction final : public IRevertableAction {
public:
    explicit ChangeFogRevertableAction(const ChangeFogRevertableActionConfig& config) : _config(config) {}
    void Invoke() override;
    void Revert() override;

private:
    void Fade(Color color, float duration, bool isRestored);

    // A copy, so the caller's configuration may be gone before Revert needs the second duration.
    ChangeFogRevertableActionConfig _config;
    // The fade started last, kept so that the next one can stop it.
    Routine _fade;
    Color _startFogColor;
    std::optional<Fog> _startFog;  // none: the usual one for the time of day
};

class EquipPlayerTemporaryInventoryRevertableAction final : public IRevertableAction {
public:
    EquipPlayerTemporaryInventoryRevertableAction(IUnit* player, IWeaponInventoryService* weaponInventoryService,
                                                  std::vector<WeaponContent> weapons, WeaponId equipWeapon)
        : _inventory(player, weaponInventoryService, std::move(weapons), equipWeapon) {}
    void Invoke() override { _inventory.PrepareInventory(); }
    void Revert() override { _inventory.RestoreInventory(); }

private:
    PlayerTemporaryInventoryWrapper _inventory;
};

// Takes its popup in the constructor, unlike HideHandsSlotRevertableAction, which looks it up in
// Invoke; the window provider must be able to supply it by then.
class HideActionButtonsRevertableAction final : public IRevertableAction {
public:
    explicit HideActionButtonsRevertableAction(IWindowProvider* windowProvider);
    void Invoke() override;
    void Revert() override;

private:
    InputPopupViewModel* _inputPopupViewModel;
};

/// Removes bare hands from the weapon list during a stage.
class HideHandsSlotRevertableAction final : public IRevertableAction {
public:
    explicit HideHandsSlotRevertableAction(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Invoke() override;
    void Revert() override;

private:
    IWindowProvider* _windowProvider;
    InputPopupViewModel* _inputPopupViewModel = nullptr;
};

// Hides the minimap, the battle screen and the tutorial popup, and with isHideHealthBar the health
// bars too. Revert makes them visible without asking whether they were so before.
class HideUIForChallengeRevertableAction final : public IRevertableAction {
public:
    HideUIForChallengeRevertableAction(IWindowProvider* windowProvider, bool isHideHealthBar)
        : _windowProvider(windowProvider), _isHideHealthBar(isHideHealthBar) {}
    void Invoke() override;
    void Revert() override;

private:
    IWindowProvider* _windowProvider;
    bool _isHideHealthBar;
    // Filled by Invoke and read by Revert; not owned.
    std::vector<IWindowViewModelBase*> _windows;
};

// An empty theme makes both calls leave the music as it is.
class PlayMusicRevertableAction final : public IRevertableAction {
public:
    explicit PlayMusicRevertableAction(std::string theme) : _soundtrackWrapper(std::move(theme)) {}
    void Invoke() override { _soundtrackWrapper.PlaySoundtrack(); }
    void Revert() override { _soundtrackWrapper.RestoreSoundtrack(); }

private:
    SoundtrackWrapper _soundtrackWrapper;
};

// Revert resets the background and remembers no colour, so one set by someone else before Invoke
// isn't restored from here.
class SetCameraBackgroundColorRevertableAction final : public IRevertableAction {
public:
    SetCameraBackgroundColorRevertableAction(IGameRenderService* gameRenderService, Color color)
        : _gameRenderService(gameRenderService), _color(color) {}
    void Invoke() override;
    void Revert() override;

private:
    IGameRenderService* _gameRenderService;
    Color _color;
};

}  // namespace game
