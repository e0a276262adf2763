#include "game/audio/sounds/SoundsManager.h"

#include "engine/audio/AudioMixer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Button.h"
#include "game/audio/sounds/SoundController.h"
#include "game/audio/sounds/SoundsDatabase.h"
#include "game/common/configs/ConfigProviderService.h"

namespace game {

DESCRIBE(SoundsManager, _soundVolumeParameters, SoundControllerTemplate)

void SoundsManager::OnCreated() {
    for (const std::string& parameter : _soundVolumeParameters) {
        AudioMixer::Main().GetVolume(parameter, _defaultVolumes[parameter]);
    }
    Object().KeepAcrossScenes();
    const SoundsDatabase* database =
        _configProviderService == nullptr ? nullptr : _configProviderService->Get<SoundsDatabase>();
    if (database != nullptr) {
        for (const SoundSettings& settings : database->Sounds) {
            SoundController* sound = Templates::MakeWith(*SoundControllerTemplate, &GetTransform());
            sound->Object().SetName(settings.Key);
            sound->InitializeSettings(settings);
            _sounds.push_back(sound);
        }
    }
    ApplyPreference();
    Button::OnAnyClick().Add({this, [this] { Play("Click"); }});
}

void SoundsManager::SetEnabled(bool enabled) {
    Preferences::SetBool(SoundsKey, enabled);
    ApplyPreference();
}
void SoundsManager::ApplyPreference() {
    _isSoundEnabled = Preferences::GetBool(SoundsKey, true);
    if (_isSoundEnabled) {
        UnMute();
    } else {
        Mute();
    }
}
void SoundsManager::Mute() {
    constexpr float Off = -80;  // dB
    for (const std::string& parameter : _soundVolumeParameters) AudioMixer::Main().SetVolume(parameter, Off);
}
void SoundsManager::UnMute() {
    for (const auto& [parameter, volume] : _defaultVolumes) AudioMixer::Main().SetVolume(parameter, volume);
}

ISoundController& SoundsManager::GetSound(const std::string& key) {
    if (_isSoundEnabled) {
        for (const Ref<AbstractSoundController>& sound : _sounds) {
            if (sound && sound->SoundKey() == key) return *sound;
        }
    }
    return _silence;
}
void SoundsManager::Play(const std::string& key, Vector3 position) { GetSound(key).Play(position); }
void SoundsManager::Stop(const std::string& key) { GetSound(key).Stop(); }
void SoundsManager::StopAll() {
    for (const Ref<AbstractSoundController>& sound : _sounds) {
        if (sound) sound->Stop();
    }
}

}  // namespace game
