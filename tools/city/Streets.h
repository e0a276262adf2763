#pragma once
#include <string>
#include <vector>

#include "game/common/Kerb.h"
#include "tools/city/Description.h"
#include "tools/city/Polyline.h"

namespace city {

constexpr float LaneWidth = 4, Pavement = 4, KerbHeight = game::Kerb::Height;  // m
constexpr float ZebraDepth = 2.9f;  // m; it starts where the crossing ends, followed by the stop line and the end of
                                    // the lanes
constexpr float StopLine = 4.1f, LaneEnd = 5;

/// Where a street leaves a crossing.
struct Arm {
    int Stretch = 0;
    bool IsStart = false;  // of that stretch
    Vector2 Out{0};
    float Half = 0;     // m, from the middle to the kerb
    float SetBack = 0;  // m, from the crossing's middle to its end
};
struct Crossing {
    Vector2 At{0};
    std::vector<Arm> Arms;  // counter-clockwise
};
/// A street between two crossings, from one middle to the other.
struct Stretch {
    int Street = 0;
    int From = 0, To = 0;  // crossings
    Polyline Line;
    int Lanes = 1;
    float Half = 0;
};

struct Streets {
    std::vector<Crossing> Crossings;
    std::vector<Stretch> Stretches;

    static Streets Of(const Description& description);
    const Arm& ArmOf(int stretch, bool isStart) const;
};

/// Reports a mistake in the description and ends the program.
[[noreturn]] void Refuse(const std::string& what);
std::string TextOf(Vector2 place);

}  // namespace city
