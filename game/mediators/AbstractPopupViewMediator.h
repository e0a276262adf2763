#pragma once
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"

namespace game {

/// Base of mediators that fill a popup; on its own it only lets the popup be shown.
template <class T> class AbstractPopupViewMediator : public Implements<IViewMediator, IInitializable> {
public:
    explicit AbstractPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() final {
        _viewModel = _windowProvider->GetPopup<T>(true);
        _viewModel->TryShow().AddListener({this, [this](CompleteAction) { Enable(); }});
        _viewModel->Hide().AddListener({this, [this](CompleteAction) { Disable(); }});
    }
    void Enable() final { _viewModel->Show().Execute(nullptr); }
    void Disable() final {}

private:
    IWindowProvider* _windowProvider;
    T* _viewModel = nullptr;
};

}  // namespace game
