#pragma once
#include <string>

namespace game {

class IEnvironmentEffectService {
public:
    virtual ~IEnvironmentEffectService() = default;
    virtual void StartEffect(const std::string& id) = 0;
    virtual void StopEffect() = 0;
};

}  // namespace game
