#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/ui/services/ILeaderboardViewService.h"

namespace game {
using namespace engine;

class ILeaderboardViewConfiguration;
class IScoreBoardCompetitor;
struct IWindowProvider;
struct MiniLeaderboardPopupViewModel;

/// The top few of a score board, on the screen.
class LeaderboardViewService final : public Implements<ILeaderboardViewService> {
public:
    LeaderboardViewService(IWindowProvider* windowProvider, ILeaderboardViewConfiguration* configuration)
        : _windowProvider(*windowProvider), _configuration(*configuration) {}
    void Setup(IScoreBoard* scoreBoard, int scoreViewMultiplier) override;
    void Show() override;
    void ClearAndHide() override;

private:
    MiniLeaderboardPopupViewModel& Popup() const;
    void TryAddCompetitor(IScoreBoardCompetitor* competitor);
    void RefreshView();

    IWindowProvider& _windowProvider;
    ILeaderboardViewConfiguration& _configuration;
    Ref<IScoreBoard> _scoreBoard;
    Subscriptions _following;
    int _scoreViewMultiplier = 1;
};

}  // namespace game
