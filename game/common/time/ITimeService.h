#pragma once

namespace game {

class ITimeService {
public:
    virtual ~ITimeService() = default;
    virtual double GlobalPlaytime() const = 0;        // s, over all sessions
    virtual int UnscaledSessionPlaytime() const = 0;  // s
};

}  // namespace game
