/*
 * Applies changes to units, fog, windows and background colour, and takes them back. Where Revert
 * depends on something found at run time, such as the old fog or the list of hidden windows,
 * Invoke stores it first. Fog takes time: its colour is faded frame by frame by a routine on the
 * shared coroutine runner, which Invoke and Revert start but don't wait for.
 */
#include "game/activities/missions/revertableActions/RevertableActions.h"

#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/controls/InputPopupViewModel.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/popups/tutorial/TutorialPopupViewModel.h"
#include "game/ui/screens/battle/BattleScreenViewModel.h"
#include "game/ui/services/IGameRenderService.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/skills/IPassiveSkillsManager.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(ChangeFogRevertableActionConfig, FogColor, StartChangeFogDuration, EndChangeFogDuration)

AddAttributeRevertableAction::AddAttributeRevertableAction(IUnit* unit, std::vector<UnitAttribute> attributes)
    : _unit(unit), _attributes(std::move(attributes)) {}
void AddAttributeRevertableAction::Invoke() {
    for (const UnitAttribute& attribute : _attributes) _unit->State()->Attributes()->TryApply(attribute);
}
void AddAttributeRevertableAction::Revert() {
    for (const UnitAttribute& attribute : _attributes) _unit->State()->Attributes()->TryRemove(attribute);
}

// The skills manager is taken from the unit once, here, so the unit needs its combat manager by
// now. Afterwards the action no longer uses the unit.
AddPassiveSkillsRevertableAction::AddPassiveSkillsRevertableAction(IUnit* unit,
                                                                   std::vector<const PassiveSkillModel*> passiveSkills)
    : _passiveSkillsManager(unit->CombatManager()->PassiveSkills()), _passiveSkills(std::move(passiveSkills)) {}
void AddPassiveSkillsRevertableAction::Invoke() {
    for (const PassiveSkillModel* skill : _passiveSkills) _passiveSkillsManager->Add(*skill);
}
void AddPassiveSkillsRevertableAction::Revert() {
    for (const PassiveSkillModel* skill : _passiveSkills) _passiveSkillsManager->Remove(*skill);
}

namespace {

/// `last`: the fog to set at the end, to return to the usual one for the time of day.
Routine FadeFog(Color end, float duration, std::optional<std::optional<Fog>> last) {
    const Color start = Environment::GetFog().Tone;
    // A duration of 0 skips the loop and sets the end values at once. Otherwise each pass adds a
    // frame's time before it blends: with a duration of 1 s and frames of 0.25 s, the shares are
    // 0.25, 0.5, 0.75 and 1.
    for (float elapsed = 0; elapsed < duration; co_await NextFrame{}) {
        elapsed += Clock::Delta();
        // Read again in every pass, so that only the tone is overwritten and changes made
        // elsewhere to the rest of the fog survive.
        Fog fog = Environment::GetFog();
        const float share = elapsed / duration;
        fog.Tone = {Lerp(start.R, end.R, share), Lerp(start.G, end.G, share), Lerp(start.B, end.B, share),
                    Lerp(start.A, end.A, share)};
        Environment::SetFog(fog);
    }
    Fog fog = Environment::GetFog();
    fog.Tone = end;
    Environment::SetFog(last ? *last : fog);
}

}  // namespace

void ChangeFogRevertableAction::Fade(Color color, float duration, bool isRestored) {
    // Only one fade may run, or two would set different tones in the same frame. Since FadeFog
    // reads its own starting colour, a Revert in the middle of the first fade continues from the
    // colour reached so far.
    _fade.Stop();
    _fade = CoroutineRunnerRoot::Instance().StartCoroutine(
        FadeFog(color, duration, isRestored ? std::optional(_startFog) : std::nullopt));
}
void ChangeFogRevertableAction::Invoke() {
    // Both values are read before the fade begins to change them. The tone is the colour in force,
    // which Revert can fade to even when there is no own fog to remember.
    _startFogColor = Environment::GetFog().Tone;
    _startFog = Environment::OwnFog();
    Fade(_config.FogColor, _config.StartChangeFogDuration, false);
}
void ChangeFogRevertableAction::Revert() { Fade(_startFogColor, _config.EndChangeFogDuration, true); }

HideActionButtonsRevertableAction::HideActionButtonsRevertableAction(IWindowProvider* windowProvider)
    : _inputPopupViewModel(windowProvider->GetPopup<InputPopupViewModel>()) {}
// Neither method remembers the earlier value: after Revert the buttons are enabled, whatever they
// were before Invoke.
void HideActionButtonsRevertableAction::Invoke() { _inputPopupViewModel->EnableActionButtons.SetValue(false); }
void HideActionButtonsRevertableAction::Revert() { _inputPopupViewModel->EnableActionButtons.SetValue(true); }

void HideHandsSlotRevertableAction::Invoke() {
    // Looked up only now, so Revert depends on an Invoke before it; until then the pointer is
    // null.
    _inputPopupViewModel = _windowProvider->GetPopup<InputPopupViewModel>();
    _inputPopupViewModel->IsHandsSlotAvailable.SetValue(false);
}
void HideHandsSlotRevertableAction::Revert() { _inputPopupViewModel->IsHandsSlotAvailable.SetValue(true); }

void HideUIForChallengeRevertableAction::Invoke() {
    // Built afresh, so Revert shows exactly the windows hidden by the latest Invoke: three of
    // them, or four with the health bars.
    _windows = {_windowProvider->GetPopup<MinimapViewModel>(), _windowProvider->GetScreen<BattleScreenViewModel>(),
                _windowProvider->GetPopup<TutorialPopupViewModel>()};
    auto* healthBars = _windowProvider->GetPopup<HealthBarSetPopupViewModel>();
    if (_isHideHealthBar) _windows.push_back(healthBars);
    for (IWindowViewModelBase* window : _windows) window->MakeInvisible().Execute();
}
void HideUIForChallengeRevertableAction::Revert() {
    for (IWindowViewModelBase* window : _windows) window->MakeVisible().Execute();
}

void SetCameraBackgroundColorRevertableAction::Invoke() { _gameRenderService->SetBackgroundColor(_color); }
void SetCameraBackgroundColorRevertableAction::Revert() { _gameRenderService->ResetBackgroundColor(); }

}  // namespace game
