#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IZebra;

/// How a citizen crosses streets: only when his light is green, and never into the path of a car. Until then he waits
/// at the kerb. He also waits in front of closed ground.
class StreetCrosser {
public:
    struct Walker {
        Vector3 Position{0};
        Vector3 Direction{0};  // the direction he is going in, horizontal
        float WalkSpeed = 0, RunSpeed = 0;
    };
    /// Can be called on every tick; he checks five times a second.
    void Look(const Walker& walker);
    bool IsWaiting() const;
    Vector3 WaitingPlace() const { return _waitingPlace; }
    bool IsHurrying() const { return _hurries; }  // his light is about to change

private:
    void WaitAt(Vector3 place);

    float _nextLook = 0;     // game time
    float _waitsUntil = -1;  // game time
    Vector3 _waitingPlace{0};
    bool _hurries = false;
};

}  // namespace game
