#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Labels for lasting facts about the player.
class IPlayerTagsService {
public:
    virtual ~IPlayerTagsService() = default;
    virtual std::vector<std::string> GetAllActiveTags() = 0;
    virtual bool IsTagActive(std::string_view name) = 0;
    virtual bool IsTagExist(std::string_view name) = 0;  // active or not
    virtual void SetTagActive(std::string_view name, bool isActive) = 0;
};

}  // namespace game
