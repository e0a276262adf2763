#pragma once

namespace game {

/// Switches the sounds, or the music, on and off.
class IAudioManager {
public:
    virtual ~IAudioManager() = default;
    virtual bool Enabled() const = 0;  // the player's choice
    virtual void SetEnabled(bool enabled) = 0;
    virtual void Mute() = 0;
    virtual void UnMute() = 0;
};

}  // namespace game
