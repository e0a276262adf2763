#pragma once
#include <memory>

namespace game {

class IResource;

enum class ResponseState { Success, NotEnoughResource };
struct PayResponse {
    game::ResponseState ResponseState = game::ResponseState::Success;
    std::shared_ptr<const IResource> Resource;  // the first one that was short
};

}  // namespace game
