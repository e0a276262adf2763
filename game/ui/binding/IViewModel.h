#pragma once
#include <string_view>

#include "engine/base/Event.h"
#include "engine/ui/Command.h"

namespace game {
using namespace engine;

/// Called when a window has finished what it was asked to do.
using CompleteAction = Delegate<void()>;

/// The passive state of a window or widget. Mediators and services write it; one view follows it.
struct IViewModel {
    virtual ~IViewModel() = default;
    virtual Event<IViewModel&, std::string_view>& PropertyChanged() = 0;
};

/// The window contract. Other code asks with TryShow; the window's own mediator answers with Show.
struct IWindowViewModelBase {
    virtual ~IWindowViewModelBase() = default;
    virtual NotifyCommand<CompleteAction>& Show() = 0;
    virtual NotifyCommand<CompleteAction>& TryShow() = 0;
    virtual NotifyCommand<CompleteAction>& Hide() = 0;
    virtual ActionCommand& MakeVisible() = 0;
    virtual ActionCommand& MakeInvisible() = 0;
};
struct IScreenViewModelBase : virtual IViewModel, virtual IWindowViewModelBase {};
struct IPopupViewModelBase : virtual IViewModel, virtual IWindowViewModelBase {};
struct IComponentViewModel : virtual IViewModel {};

}  // namespace game
