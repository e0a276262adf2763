#pragma once
#include <vector>

#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {

/// Gives the player of a scene that consists of cars alone his car.
class GameController : public Component {
public:
    std::vector<Ref<Transform>> StartPositions;       // left out: all that is tagged "Respawn"
    std::vector<Ref<CarController>> AllCars;          // the scene's others come behind them
    std::vector<Ref<VehicleController>> AllVehicles;  // trailers, too; found at the start
    bool m_SplitScreen = false;                       // for two, where the device can do that
    Ref<InitializePlayer> Player1, Player2;           // left out: made
    Ref<CarController> PlayerCar1, PlayerCar2;        // left out: the first one, nobody

    bool SplitScreen() const;
    void SetNextCar();
    void UpdateSelectedCars();
    /// Gives that player that car; without one, a player is made. Returns him.
    static InitializePlayer* UpdateSelectedCar(InitializePlayer* player, CarController* car);
    static void RestartScene();
    static void ChangeTimeScale(float delta);

protected:
    void OnStart() override;

private:
    DESCRIBED(GameController)
};

}  // namespace game
