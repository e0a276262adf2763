#pragma once
#include <optional>
#include <vector>

#include "engine/container/Implements.h"
#include "game/ui/services/IViewNavigationTrackingService.h"

namespace game {

class ViewNavigationTrackingService final : public Implements<IViewNavigationTrackingService> {
public:
    Event<const std::string&>& CurrentViewChanged() override { return _currentViewChanged; }
    const std::string& CurrentViewName() const override;
    const std::string& PreviousViewName() const override;
    bool IsInWindow() const override;
    void ShowView(const std::string& viewName) override;
    void HideView(const std::string& viewName) override;

private:
    Event<const std::string&> _currentViewChanged;
    std::vector<std::string> _viewNames;       // the top one last
    std::optional<std::string> _lastViewName;  // shown or hidden last
    std::optional<std::string> _previousViewName;
};

/// Read-only information about windows.
class ViewInfoProvider final : public Implements<IViewInfoProvider> {
public:
    explicit ViewInfoProvider(IViewNavigationTrackingService* viewNavigationTrackingService)
        : _viewNavigationTrackingService(viewNavigationTrackingService) {}
    const std::string& GetCurrentViewName() const override { return _viewNavigationTrackingService->CurrentViewName(); }
    const std::string& GetPreviousViewName() const override {
        return _viewNavigationTrackingService->PreviousViewName();
    }

private:
    IViewNavigationTrackingService* _viewNavigationTrackingService;
};

}  // namespace game
