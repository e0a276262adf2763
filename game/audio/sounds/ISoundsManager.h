#pragma once
#include <string>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ISoundsManager {
public:
    virtual ~ISoundsManager() = default;
    virtual void Play(const std::string& key) = 0;  // at the world's origin
    virtual void Play(const std::string& key, Vector3 position) = 0;
    virtual void Stop(const std::string& key) = 0;
    virtual void StopAll() = 0;
};

}  // namespace game
