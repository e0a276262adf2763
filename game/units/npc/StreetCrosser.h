#pragma once
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IZebra;

/// How a citizen crosses streets: on his green, and never into the way of a car. Until then he waits at the kerb. He
/// waits before closed ground, too.
class StreetCrosser {
public:
    struct Walker {
        Vector3 Position{0};
        Vector3 Direction{0};  // in which he goes, level
        float WalkSpeed = 0, RunSpeed = 0;
    };
    /// Asked for at each tick; he looks five times a second.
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
