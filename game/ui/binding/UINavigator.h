/*
 * Declares the navigator that shows windows and goes back through the ones shown before. It owns
 * nothing it points to: the config, the provider and the models in the history must outlive their
 * use here.
 */
#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/ui/binding/IUINavigator.h"
#include "game/ui/binding/NavigatorConfig.h"

namespace game {

class UINavigator final : public Implements<IUINavigator> {
public:
    UINavigator(NavigatorConfig* config, IWindowProvider* windowProvider)
        : _config(config), _windowProvider(windowProvider) {}
    Event<IWindowViewModelBase*>& OnShowScreen() override { return _onShowScreen; }
    // Raised by Back only; Show hides the previous window without it.
    Event<IWindowViewModelBase*>& OnHideScreen() override { return _onHideScreen; }
    using IUINavigator::Show;
    void Show(IWindowViewModelBase* model, CompleteAction onCompleteAction) override;
    void Back(CompleteAction onCompleteAction) override;
    IWindowProvider& Provider() override { return *_windowProvider; }

private:
    void RunTransition(const IWindowViewModelBase* current, const IWindowViewModelBase* next);

    Event<IWindowViewModelBase*> _onShowScreen, _onHideScreen;
    NavigatorConfig* _config;
    std::vector<IWindowViewModelBase*> _viewsHistory;  // the current one last
    IWindowProvider* _windowProvider;
};

}  // namespace game
