#pragma once
#include <vector>

#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {

/// Gives the player of a scene that consists of cars alone his car.
class GameController : public Component {
public:
    std::vector<Ref<Transform>> StartPositions;  // left out: all that is tagged "Respawn"
    std::vector<Ref<CarController>> AllCars;     // the scene's others come behind them
    Ref<CarController> PlayerCar1;               // left out: the first one
    Ref<InitializePlayer> Player1;               // left out: made

    void SetNextCar();
    void UpdateSelectedCars();
    static void RestartScene();
    static void ChangeTimeScale(float delta);

protected:
    void OnStart() override;

private:
    DESCRIBED(GameController)
};

}  // namespace game
