/*
 * Declares the service behind the rating flag, which lives in the saved game and not in this
 * object.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/services/IRateUsStateService.h"

namespace game {
using namespace engine;

class IGameStateStorage;

class RateUsStateService final : public Implements<IRateUsStateService> {
public:
    explicit RateUsStateService(IGameStateStorage* gameStateStorage);
    bool IsRatingSend() override;
    void SendRating() override;

private:
    IGameStateStorage& _gameStateStorage;
};

}  // namespace game
