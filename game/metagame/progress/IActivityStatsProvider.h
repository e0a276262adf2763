#pragma once

namespace game {

class IActivityStatsProvider {
public:
    virtual ~IActivityStatsProvider() = default;
    virtual int GetCompletedActivityCount() = 0;  // of all kinds, with repeats
};

}  // namespace game
