#pragma once

namespace game {

/// Whether the player was already asked to rate the game.
class IRateUsStateService {
public:
    virtual ~IRateUsStateService() = default;
    virtual bool IsRatingSend() = 0;
    virtual void SendRating() = 0;  // whatever the answer was
};

}  // namespace game
