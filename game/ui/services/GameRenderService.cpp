#include <algorithm>

#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "game/common/Binding.h"
#include "game/common/CameraUtility.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/ui/services/IGameRenderService.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/ui/services/RenderGameOnViewsConfig.h"

namespace game {
namespace {

class IRenderGameOnViewsConfiguration {
public:
    virtual ~IRenderGameOnViewsConfiguration() = default;
    virtual bool NeedToRenderGameOnView(const std::string& viewName) = 0;
};

class RenderGameOnViewsConfiguration final : public Implements<IRenderGameOnViewsConfiguration> {
public:
    explicit RenderGameOnViewsConfiguration(IConfigProviderService* configProviderService)
        : _configProviderService(configProviderService) {}
    bool NeedToRenderGameOnView(const std::string& viewName) override {
        const auto& views = _configProviderService->Get<RenderGameOnViewsConfig>()->GameRenderingViewNames;
        return std::ranges::find(views, viewName) != views.end();
    }

private:
    IConfigProviderService* _configProviderService;
};

/// Skips drawing the city behind a window that covers the screen.
class GameRenderService final : public Implements<IGameRenderService, IInitializable> {
public:
    GameRenderService(IViewNavigationTrackingService* viewNavigationTrackingService,
                      IRenderGameOnViewsConfiguration* renderGameOnViewsConfiguration)
        : _viewNavigationTrackingService(viewNavigationTrackingService),
          _renderGameOnViewsConfiguration(renderGameOnViewsConfiguration) {}

    void Initialize() override {
        _camera = CameraUtility::Main();
        if (_camera != nullptr) _defaultLayerMask = _camera->CullingMask;
        _viewChanges =
            _viewNavigationTrackingService->CurrentViewChanged().Subscribe({this, &GameRenderService::OnViewChanged});
    }
    bool IsCameraRendersGame() const override { return _isCameraRendersGame; }
    void SetBackgroundColor(Color color) override {
        _camera->Background = color;
        _camera->Clear = CameraClear::Color;
    }
    void ResetBackgroundColor() override { _camera->Clear = CameraClear::Sky; }

private:
    void OnViewChanged(const std::string& viewName) {
        const bool isNeeded = _renderGameOnViewsConfiguration->NeedToRenderGameOnView(viewName);
        if (isNeeded == _isCameraRendersGame || _camera == nullptr) return;
        _isCameraRendersGame = isNeeded;
        if (isNeeded) {
            _camera->CullingMask = _defaultLayerMask;
        } else {
            StopDrawing().Forget();
        }
    }
    /// Waits until the window has appeared.
    Task<> StopDrawing() {
        constexpr float FadeTime = 0.15f;  // s
        co_await RealSeconds{FadeTime};
        if (!_isCameraRendersGame && _camera) _camera->CullingMask = MaskOf(Layer::UI);
    }

    IViewNavigationTrackingService* _viewNavigationTrackingService;
    IRenderGameOnViewsConfiguration* _renderGameOnViewsConfiguration;
    Ref<Camera> _camera;
    std::uint32_t _defaultLayerMask = ~0u;
    bool _isCameraRendersGame = true;
    Subscription _viewChanges;
};

}  // namespace

BINDING(RenderGameOnViewsConfiguration) { builder.BindInterfacesTo<RenderGameOnViewsConfiguration>(); }
BINDING(GameRenderService) { builder.BindInterfacesTo<GameRenderService>(); }

}  // namespace game
