#pragma once
#include <string>
#include <utility>

namespace game {

/// Plays different music for a while.
class SoundtrackWrapper {
public:
    explicit SoundtrackWrapper(std::string soundtrack) : _soundtrack(std::move(soundtrack)) {}  // empty: no change
    void PlaySoundtrack();
    void RestoreSoundtrack();

private:
    std::string _soundtrack;
    std::string _previousTheme;
};

}  // namespace game
