#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Someone who only walks back and forth, for scenes that show what the city looks like.
class Stroller : public Component {
public:
    float Distance = 0;  // m ahead, and back; 0: stands still, or walks on the spot
    bool Walks = true;
    float Speed = 1.4f;  // m/s

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Vector3 _start{0}, _ahead{0};
    float _way = 0;
    bool _isComingBack = false;

    DESCRIBED(Stroller)
};

}  // namespace game
