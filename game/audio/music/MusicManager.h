#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "game/audio/IAudioManager.h"
#include "game/audio/music/IMusicManager.h"
#include "game/common/Singletone.h"

namespace engine {
class AudioSource;
}

namespace game {

class ICoroutineContainer;

struct MusicItem {
    AudioClip clip;
    std::string name;

    DESCRIBED(MusicItem)
};

/// Plays themes by name and fades between them. The player can switch them off.
class MusicManager : public Singletone<MusicManager>, public IMusicManager, public IAudioManager {
public:
    static constexpr const char* MusicKey = "Music";

    const std::string& CurrentTheme() const override { return _currentTheme; }
    void Play(const std::string& theme) override;
    void Stop() override;
    void SetVolume(float targetVolume, float switchDuration) override;  // during a change of themes: for the new one
    void SetAudio(const std::string& theme, float switchDuration) override;
    Event<const std::string&>& OnThemeChange() { return _onThemeChange; }
    bool Enabled() const override;
    void SetEnabled(bool enabled) override;
    void Mute() override { SetMute(true); }
    void UnMute() override { SetMute(false); }

protected:
    void OnCreated() override;

private:
    void SetMute(bool isMuted);
    AudioSource& CurrentSource();  // chosen on first use
    Routine Fade(float target, float duration);
    Routine SwitchTheme(std::string theme, float duration);

    std::vector<AudioSource*> _sources;
    std::vector<MusicItem> MusicItems;
    AudioSource* _currentSource = nullptr;
    ICoroutineContainer* _setVolumeRoutine = nullptr;
    ICoroutineContainer* _setTrackRoutine = nullptr;
    std::string _currentTheme;
    Event<const std::string&> _onThemeChange;
    std::optional<float> _wantedVolume;  // the volume after a change of themes, however quickly another one follows
    DESCRIBED(MusicManager)
};

}  // namespace game
