#pragma once

namespace game {

class IContentAnalyticService {
public:
    virtual ~IContentAnalyticService() = default;
    virtual void CityCashBurned(int amount) = 0;  // it was over the limit
};

}  // namespace game
