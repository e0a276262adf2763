#pragma once
#include <vector>

#include "game/vehicles/testdrive/InitializePlayer.h"

namespace game {

/// Gives the player his car in a scene made only for driving.
class GameController : public Component {
public:
    std::vector<Ref<Transform>> StartPositions;       // if empty, everything tagged "Respawn"
    std::vector<Ref<CarController>> AllCars;          // the scene's other cars are added after them
    std::vector<Ref<VehicleController>> AllVehicles;  // including trailers; found at the start
    bool m_SplitScreen = false;                       // for two players, if the device supports it
    Ref<InitializePlayer> Player1, Player2;           // if missing, created
    Ref<CarController> PlayerCar1, PlayerCar2;        // defaults: the first car, and none

    bool SplitScreen() const;
    void SetNextCar();
    void UpdateSelectedCars();
    /// Gives the player this car and returns him; creates a player if there is none.
    static InitializePlayer* UpdateSelectedCar(InitializePlayer* player, CarController* car);
    static void RestartScene();
    static void ChangeTimeScale(float delta);

protected:
    void OnStart() override;

private:
    DESCRIBED(GameController)
};

}  // namespace game
