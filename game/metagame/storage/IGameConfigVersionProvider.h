#pragma once
#include <string>

namespace game {

class IGameConfigVersionProvider {
public:
    virtual ~IGameConfigVersionProvider() = default;
    virtual bool IsRemoteVersion() const = 0;  // it includes remote changes
    virtual const std::string& GetVersion() = 0;
};

}  // namespace game
