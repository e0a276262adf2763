#pragma once

namespace game {

class IScoreBoard;

class ILeaderboardViewService {
public:
    virtual ~ILeaderboardViewService() = default;
    virtual void Setup(IScoreBoard* scoreBoard, int scoreViewMultiplier) = 0;
    virtual void Show() = 0;
    virtual void ClearAndHide() = 0;
};

}  // namespace game
