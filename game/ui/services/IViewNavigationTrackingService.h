#pragma once
#include <string>

#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// Knows which window the player is in.
class IViewNavigationTrackingService {
public:
    virtual ~IViewNavigationTrackingService() = default;
    virtual Event<const std::string&>& CurrentViewChanged() = 0;  // its name
    virtual const std::string& CurrentViewName() const = 0;       // "None" before the first
    virtual const std::string& PreviousViewName() const = 0;      // "None" before the first
    virtual bool IsInWindow() const = 0;                          // the player doesn't see the street
    virtual void ShowView(const std::string& viewName) = 0;
    virtual void HideView(const std::string& viewName) = 0;
};
class IViewInfoProvider {
public:
    virtual ~IViewInfoProvider() = default;
    virtual const std::string& GetCurrentViewName() const = 0;
    virtual const std::string& GetPreviousViewName() const = 0;
};

}  // namespace game
