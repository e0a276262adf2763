#pragma once
#include <memory>

#include "engine/base/OrderedMap.h"
#include "engine/container/Implements.h"
#include "game/activities/objectives/IMissionObjective.h"

namespace game {
using namespace engine;

class ICounterPopupController;
class IProgressBarPopupConfig;
class IProgressBarPopupController;
struct IWindowProvider;

/// Missions show their objectives as lines, outposts as a bar, challenges as a bar or a number, encounters not at all.
class MissionObjectivePresenterProvider final : public Implements<IMissionObjectivePresenterProvider> {
public:
    MissionObjectivePresenterProvider(IWindowProvider* windowProvider,
                                      IProgressBarPopupController* progressBarPopupController,
                                      ICounterPopupController* counterPopupController,
                                      IProgressBarPopupConfig* progressBarPopupConfig);
    IMissionObjectivePresenter& Get(GameplayActivityType activityType) override;

private:
    OrderedMap<GameplayActivityType, std::unique_ptr<IMissionObjectivePresenter>> _presenters;
    std::unique_ptr<IMissionObjectivePresenter> _silent;
    int _shownBars = 0;  // they share one popup, which the last one hides
    int _shownCounters = 0;
};

}  // namespace game
