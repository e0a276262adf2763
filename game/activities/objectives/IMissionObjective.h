#pragma once
#include <memory>

#include "engine/base/Event.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

/// A task shown on the screen.
class IMissionObjective {
public:
    virtual ~IMissionObjective() = default;
    virtual Event<>& OnUpdated() = 0;
};
class IMissionObjectivePresenter {
public:
    virtual ~IMissionObjectivePresenter() = default;
    /// Missions can only show lines of text and throw for anything else. Other activities ignore what they can't show.
    virtual void Register(std::shared_ptr<IMissionObjective> objective) = 0;
    virtual void Remove(std::shared_ptr<IMissionObjective> objective) = 0;
    virtual bool HasProgressBar() const = 0;
};
class IMissionObjectivePresenterProvider {
public:
    virtual ~IMissionObjectivePresenterProvider() = default;
    virtual IMissionObjectivePresenter& Get(GameplayActivityType activityType) = 0;
};

}  // namespace game
