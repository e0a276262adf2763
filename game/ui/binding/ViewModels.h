/*
 * Supplies the common parts of view models: a property-change event and the commands through which
 * a model drives its view. The model only owns the commands; a bound view listens to them and does
 * the visible work. Interfaces are inherited virtually, so a class that reaches one by several
 * virtual paths holds a single copy of it.
 */
#pragma once
#include "engine/base/Lifetime.h"
#include "engine/base/ReactiveCollection.h"
#include "engine/base/ReactiveProperty.h"
#include "game/ui/binding/IViewModel.h"

namespace game {

/// The base of all view models. Made with MakeShared.
class ViewModelBase : public Lifetime, public virtual IViewModel {
public:
    Event<IViewModel&, std::string_view>& PropertyChanged() override { return _propertyChanged; }

protected:
    // The name is a string_view, so a listener that keeps it beyond the call has to copy the text.
    // An override has to call this one for the event to be raised.
    virtual void OnPropertyChanged(std::string_view propertyName) { _propertyChanged(*this, propertyName); }

private:
    Event<IViewModel&, std::string_view> _propertyChanged;
};

class WindowViewModelBase : public ViewModelBase, public virtual IWindowViewModelBase {
public:
    WindowViewModelBase() {
        // These listeners ignore the completion action, which is left to the bound view. The flag
        // follows the Show and Hide commands, not the scene object; firing TryShow doesn't change
        // it by itself.
        _show.AddListener({this, [this](CompleteAction) { _isEnabled = true; }});
        _hide.AddListener({this, [this](CompleteAction) { _isEnabled = false; }});
    }
    NotifyCommand<CompleteAction>& Show() override { return _show; }
    NotifyCommand<CompleteAction>& TryShow() override { return _tryShow; }
    NotifyCommand<CompleteAction>& Hide() override { return _hide; }
    ActionCommand& MakeVisible() override { return _makeVisible; }
    ActionCommand& MakeInvisible() override { return _makeInvisible; }
    bool IsEnabled() const { return _isEnabled; }  // from Show to Hide

private:
    NotifyCommand<CompleteAction> _show, _tryShow, _hide;
    ActionCommand _makeVisible, _makeInvisible;
    bool _isEnabled = false;
};

/// A full-screen window.
class ScreenViewModelBase : public WindowViewModelBase, public virtual IScreenViewModelBase {};

/// A window shown on top of the screens.
class PopupViewModelBase : public WindowViewModelBase, public virtual IPopupViewModelBase {
protected:
    PopupViewModelBase() = default;
};

/// A widget or list item inside a window.
class ComponentViewModelBase : public ViewModelBase, public virtual IComponentViewModel {
public:
    ActionCommand& MakeVisible() { return _makeVisible; }
    ActionCommand& MakeInvisible() { return _makeInvisible; }

private:
    ActionCommand _makeVisible, _makeInvisible;
};

}  // namespace game
