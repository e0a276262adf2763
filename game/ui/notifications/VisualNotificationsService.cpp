/*
 * Keeps one reactive number per name. Asking for an unknown name creates its counter, so a badge
 * may subscribe before any amount is set.
 */
#include <map>

#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/ui/notifications/IVisualNotificationsService.h"

namespace game {
namespace {

class VisualNotificationsService final : public Implements<IVisualNotificationsService> {
public:
    IReadOnlyReactiveProperty<int>& GetAmount(const std::string& type) override { return _notificationsList[type]; }
    void SetAmount(const std::string& type, int value) override { _notificationsList[type].SetValue(value); }

private:
    // A std::map leaves references to its values valid when others are added, which callers
    // holding a counter depend on.
    std::map<std::string, ReactiveProperty<int>> _notificationsList;
};

}  // namespace

BINDING(VisualNotificationsService) { builder.Bind<IVisualNotificationsService, VisualNotificationsService>(); }

}  // namespace game
