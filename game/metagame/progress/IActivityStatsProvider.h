#pragma once

namespace game {

class IActivityStatsProvider {
public:
    virtual ~IActivityStatsProvider() = default;
    virtual int GetCompletedActivityCount() = 0;  // of all kinds, including repeats
};

}  // namespace game
