#include "engine/scene/Transform.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/mediators/IViewMediator.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/notifications/NoticePopupViewModels.h"
#include "game/ui/services/IUIHintsService.h"

namespace game {
namespace {

class UIHintsService final : public Implements<IUIHintsService, INeedInitialize> {
public:
    explicit UIHintsService(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override { _hints = _windowProvider->GetPopup<HintsPopupViewModel>(true); }
    void Show(Vector3 position, const std::string& text) override {
        if (_hints != nullptr) _hints->ShowHint.Execute(position, text);
    }
    void Show(const Ref<Transform>& widget, const std::string& text) override {
        Show(widget ? widget->Position() : Vector3{0}, text);
    }

private:
    IWindowProvider* _windowProvider;
    HintsPopupViewModel* _hints = nullptr;
};

class HintsPopupViewMediator final : public Implements<IViewMediator, INeedInitialize, IDisposable> {
public:
    explicit HintsPopupViewMediator(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    void Initialize() override {
        _hintsPopupViewModel = _windowProvider->GetPopup<HintsPopupViewModel>(true);
        _hintsPopupViewModel->TryShow().AddListener({this, &HintsPopupViewMediator::OnTryShow});
    }
    void Dispose() override {
        if (_hintsPopupViewModel == nullptr) return;
        _hintsPopupViewModel->TryShow().RemoveListener({this, &HintsPopupViewMediator::OnTryShow});
    }
    void Enable() override { _hintsPopupViewModel->Show().Execute(nullptr); }
    void Disable() override {}

private:
    void OnTryShow(CompleteAction) { Enable(); }
    IWindowProvider* _windowProvider;
    HintsPopupViewModel* _hintsPopupViewModel = nullptr;
};

}  // namespace

BINDING(UIHintsService) { builder.BindInterfacesTo<UIHintsService>(); }
BINDING(HintsPopupViewMediator) { builder.BindInterfacesTo<HintsPopupViewMediator>(); }

}  // namespace game
