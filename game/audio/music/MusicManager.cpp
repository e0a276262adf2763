#include "game/audio/music/MusicManager.h"

#include <algorithm>
#include <cctype>

#include "engine/audio/AudioSource.h"
#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"

namespace game {

DESCRIBE(MusicItem, clip, name)
DESCRIBE(MusicManager, MusicItems)

namespace {

std::string Lower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

ICoroutineContainer& Container(ICoroutineContainer*& container) {
    if (container == nullptr) container = CoroutineRunnerRoot::Instance().GetContainer();
    return *container;
}

}  // namespace

void MusicManager::OnCreated() {
    _sources = Object().GetAllInChildren<AudioSource>(true);
    if (_sources.empty()) throw InvalidOperationError("The music manager has no source to play on");
    Object().KeepAcrossScenes();
    SetMute(!Enabled());
}

bool MusicManager::Enabled() const { return Preferences::GetBool(MusicKey, true); }
void MusicManager::SetEnabled(bool enabled) {
    Preferences::SetBool(MusicKey, enabled);
    SetMute(!enabled);
}
void MusicManager::SetMute(bool isMuted) {
    for (AudioSource* source : _sources) source->IsMuted = isMuted;
}

AudioSource& MusicManager::CurrentSource() {
    if (_currentSource == nullptr) {
        auto free = std::find_if(_sources.begin(), _sources.end(), [](AudioSource* s) { return !s->IsPlaying(); });
        _currentSource = free == _sources.end() ? _sources[0] : *free;
    }
    return *_currentSource;
}

void MusicManager::Play(const std::string& theme) {
    _currentTheme = theme;
    AudioSource& source = CurrentSource();
    auto item = std::find_if(MusicItems.begin(), MusicItems.end(),
                             [&](const MusicItem& known) { return Lower(known.name) == Lower(theme); });
    if (item == MusicItems.end() || item->clip.IsMissing()) return source.Stop();
    source.Clip = item->clip;
    source.Play();
}
void MusicManager::Stop() {
    for (AudioSource* source : _sources) source->Stop();
}

void MusicManager::SetVolume(float targetVolume, float switchDuration) {
    _wantedVolume = targetVolume;
    if (_setTrackRoutine != nullptr && _setTrackRoutine->IsPlaying()) return;
    Container(_setVolumeRoutine).Start(Fade(targetVolume, switchDuration));
}
void MusicManager::SetAudio(const std::string& theme, float switchDuration) {
    _currentTheme = theme;  // set at once, for callers that later want to return to this theme
    if (!_wantedVolume) _wantedVolume = CurrentSource().Volume;
    Container(_setTrackRoutine).Start(SwitchTheme(theme, switchDuration));
    _onThemeChange(theme);
}

Routine MusicManager::Fade(float target, float duration) {
    const float from = CurrentSource().Volume;
    co_await CoroutineExtention::StartLerp(
        duration,
        {this, [this, from, target](float t) { CurrentSource().Volume = from + (target - from) * std::min(t, 1.0f); }},
        nullptr, true);
}
Routine MusicManager::SwitchTheme(std::string theme, float duration) {
    co_await Fade(0, duration / 2);
    Play(theme);
    co_await Fade(*_wantedVolume, duration / 2);
}

}  // namespace game
