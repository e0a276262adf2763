/*
 * Binds an activity provider that has nothing to offer. Its optional is not filled by any method
 * here and its event is not raised, so listeners may subscribe but hear nothing.
 */
#include "engine/container/Implements.h"
#include "game/GameServices/ActivitySearch/IActivitySelectionService.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

/// Nothing is offered yet.
class NoActivity final : public Implements<IActivitySelectionProvider> {
public:
    Event<const std::optional<ActivityData>&>& OnActivityChanged() override { return _onActivityChanged; }
    // Returned by reference to the member, so it stays valid as long as the provider lives.
    const std::optional<ActivityData>& Activity() const override { return _activity; }
    float HideMarkerDistance() const override { return 0; }

private:
    Event<const std::optional<ActivityData>&> _onActivityChanged;
    std::optional<ActivityData> _activity;
};

}  // namespace

STAND_IN(ActivitySelectionStorage) { builder.BindInterfacesTo<NoActivity>(); }

}  // namespace game
