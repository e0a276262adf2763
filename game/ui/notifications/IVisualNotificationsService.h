#pragma once
#include <string>

#include "engine/base/ReactiveProperty.h"

namespace game {
using namespace engine;

/// Numbers on badges, by key.
class IVisualNotificationsService {
public:
    virtual ~IVisualNotificationsService() = default;
    virtual IReadOnlyReactiveProperty<int>& GetAmount(const std::string& type) = 0;
    virtual void SetAmount(const std::string& type, int value) = 0;
};

}  // namespace game
