#pragma once
#include <string>

namespace game {

class IMusicManager {
public:
    virtual ~IMusicManager() = default;
    virtual const std::string& CurrentTheme() const = 0;
    virtual void Play(const std::string& theme) = 0;
    virtual void Stop() = 0;
    virtual void SetVolume(float targetVolume, float switchDuration) = 0;  // 0 to 1, in seconds
    virtual void SetAudio(const std::string& theme, float switchDuration) = 0;
};

}  // namespace game
