#pragma once

namespace game {

class IContentAnalyticService {
public:
    virtual ~IContentAnalyticService() = default;
    virtual void CityCashBurned(int amount) = 0;  // it did not fit any more
};

}  // namespace game
