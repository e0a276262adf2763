#pragma once
#include "game/city/traffic/driving/DriverView.h"

namespace game {

class CrossingWay;
class Passing;

/// Who drives first where ways cross or join.
class Crossings {
public:
    Crossings(DriverView& view, const Passing& passing) : _view(view), _passing(passing) {}

    /// Metres to the end of its lane, where it has to wait while somebody stands on its way over the crossing or right
    /// behind that: it would stand there itself, in everybody's way. NoLimit: it may go.
    float RoomBeforeCrossing(const CrossingWay& crossing, float end);
    /// For one that will cross its way or join it. NoLimit: it goes first.
    float SpeedToMeet(const CarState& other) const;

private:
    /// Where two ways cross or join: metres along each of them.
    struct Meeting {
        int MineFrom = -1, MineTo = 0, ItsFrom = DriverView::Reach, ItsTo = 0;  // the first below 0: nowhere
        bool Joins = false;                                                     // from there on they are one
    };
    Meeting MeetingWith(const CarState& other) const;
    bool GivesWayTo(const CarState& other, const Meeting& meeting, float secondsLater) const;

    DriverView& _view;
    const Passing& _passing;
};

}  // namespace game
