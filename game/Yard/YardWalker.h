#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Steers the unit that it is added to, as long as nobody thinks for it: round and round a place.
class YardWalker : public Component {
public:
    static void Bring(int count);  // makes so many, in rings around the middle of the yard

    Vector3 Middle{0};
    float Radius = 6;  // m
    bool Runs = false;

protected:
    void OnUpdate() override;

private:
    DESCRIBED(YardWalker)
};

}  // namespace game
