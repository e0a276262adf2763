#pragma once
#include <string>
#include <utility>

namespace game {

/// Music for a while, in place of what plays.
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
