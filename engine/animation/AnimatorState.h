#pragma once

namespace engine {

struct AnimatorState {
    int Name = 0;                // a NameHash
    float Time = 0, Length = 0;  // Time in loops, keeps growing; Length in s
    bool Loops = false;
    int Layer = 0;
};

}  // namespace engine
