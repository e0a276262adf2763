#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

struct CustomReviewResponse {
    int Stars = 0;  // 1 to 5
    bool IsRateSent = false;
};
class ICustomReviewScreenService {
public:
    virtual ~ICustomReviewScreenService() = default;
    virtual Task<CustomReviewResponse> RequestReviewAsync() = 0;  // ends when the player has answered
};

}  // namespace game
