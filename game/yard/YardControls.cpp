// On-screen controls that no window uses yet, working in one: option Windows Controls
#include <utility>

#include "engine/base/Format.h"
#include "engine/input/InputControls.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ui/binding/ViewBase.h"
#include "game/ui/binding/ViewRegistration.h"
#include "game/ui/controls/Joystick.h"
#include "game/ui/controls/JoystickEventsBridge.h"
#include "game/ui/controls/PressButtons.h"
#include "game/ui/widgets/NumberText.h"
#include "game/yard/YardViewModels.h"

namespace game {
namespace {

// Connects each control to a text that shows what it reports. Button events arrive through the
// subscriptions made in Bindings, whereas the sticks and the mouse button are read anew in every
// OnUpdate.
class YardControlsView : public PopupViewBase<YardControlsViewModel> {
protected:
    void Bindings(Binder& bind, YardControlsViewModel&) override {
        bind.Keep(closeButton->OnClick().Subscribe({this, [this] { Hide(nullptr); }}));
        bind.Keep(changeStick->OnClick().Subscribe({this, &YardControlsView::ChangeStick}));
        bind.Keep(addWord->OnClick().Subscribe({this, [this] { words->SetText(words->GetText() + " and on"); }}));
        // Counts every OnPress the trigger raises; the release below sets both the counter and the
        // text back to zero.
        bind.Keep(trigger->OnPress().Subscribe({this, [this] { NumberText::SetText(*shots, ++_shots); }}));
        bind.Keep(trigger->OnRelease().Subscribe({this, [this] { NumberText::SetText(*shots, _shots = 0); }}));
        // The same trigger takes both lists, so a press that comes over the bridge is also
        // released over it.
        bridge->downHandlers = {trigger};
        bridge->upHandlers = {trigger};
    }
    void OnUpdate() override {
        Show(*fixedWay, *fixedStick);
        Show(*dynamicWay, *dynamicStick);
        Show(*variableWay, *variableStick);
        const bool isClicked = InputControls::Read("screen/Crouch").x > 0;
        // Counts only the change from up to down: up, down, down, up, down makes two clicks. The
        // exchange is skipped while the button is up, so the line below has to store that state.
        if (isClicked && !std::exchange(_isClicked, isClicked)) NumberText::SetText(*clicks, ++_clicks);
        _isClicked = isClicked;
    }

private:
    /// Shows its last direction.
    static void Show(Text& text, const Joystick& stick) {
        // A released stick reports zero, which is skipped so that the last direction stays
        // readable.
        if (stick.Direction() != Vector2{0})
            text.SetText(Format("{0:F1} {1:F1}", stick.Horizontal(), stick.Vertical()));
    }
    void ChangeStick() {
        // Goes 0, 1, 2 and back to 0. The cast needs JoystickType to have these three values, so a
        // new type means changing the 3.
        _kind = (_kind + 1) % 3;
        variableStick->SetMode(static_cast<JoystickType>(_kind));
    }

    FixedJoystick* fixedStick = nullptr;
    DynamicJoystick* dynamicStick = nullptr;
    VariableJoystick* variableStick = nullptr;
    Text* fixedWay = nullptr;
    Text* dynamicWay = nullptr;
    Text* variableWay = nullptr;
    Button* changeStick = nullptr;
    ShootInputButton* trigger = nullptr;
    JoystickEventsBridge* bridge = nullptr;  // presses the trigger from elsewhere
    Text* shots = nullptr;                   // frames it has been held
    Text* clicks = nullptr;                  // mouse clicks on the mouse-only button
    Text* words = nullptr;
    Button* addWord = nullptr;
    Button* closeButton = nullptr;
    int _kind = 0, _shots = 0, _clicks = 0;
    bool _isClicked = false;
    DESCRIBED(YardControlsView)
};
DESCRIBE(YardControlsView, fixedStick, dynamicStick, variableStick, fixedWay, dynamicWay, variableWay, changeStick,
         trigger, bridge, shots, clicks, words, addWord, closeButton)
const ViewRegistration<YardControlsView> s_controls{"YardControlsView"};

}  // namespace
}  // namespace game
