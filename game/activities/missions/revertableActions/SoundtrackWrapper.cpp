/*
 * Switches to a given theme and back. PlaySoundtrack has to come first, since it records the theme
 * that RestoreSoundtrack sets again; with an empty theme neither changes the music.
 */
#include "game/activities/missions/revertableActions/SoundtrackWrapper.h"

#include "game/audio/music/MusicManager.h"

namespace game {
namespace {

constexpr float s_switchDuration = 0.5f;  // s

}  // namespace

void SoundtrackWrapper::PlaySoundtrack() {
    _previousTheme = MusicManager::Instance().CurrentTheme();
    if (!_soundtrack.empty()) MusicManager::Instance().SetAudio(_soundtrack, s_switchDuration);
}

void SoundtrackWrapper::RestoreSoundtrack() {
    if (!_soundtrack.empty()) MusicManager::Instance().SetAudio(_previousTheme, s_switchDuration);
}

}  // namespace game
