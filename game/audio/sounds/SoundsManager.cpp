#include "game/audio/sounds/SoundsManager.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Button.h"
#include "game/audio/sounds/SoundController.h"
#include "game/audio/sounds/SoundsDatabase.h"
#include "game/common/configs/ConfigProviderService.h"

namespace game {

DESCRIBE(SoundsManager, _soundVolumeParameters)

void SoundsManager::OnCreated() {
    for (const std::string& parameter : _soundVolumeParameters) {
        AudioMixer::Main().GetVolume(parameter, _defaultVolumes[parameter]);
    }
    Object().KeepAcrossScenes();
    const SoundsDatabase* database =
        _configProviderService == nullptr ? nullptr : _configProviderService->Get<SoundsDatabase>();
    if (database != nullptr) {
        for (const SoundSettings& settings : database->Sounds) {
            SceneObject* object = SceneObject::Create(settings.Key, &GetTransform());
            object->Add<AudioSource>();
            auto* sound = object->Add<SoundController>();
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

SoundController* SoundsManager::GetSound(const std::string& key) const {
    if (!_isSoundEnabled) return nullptr;
    for (SoundController* sound : _sounds) {
        if (sound->SoundKey() == key) return sound;
    }
    return nullptr;
}
void SoundsManager::Play(const std::string& key, Vector3 position) {
    if (SoundController* sound = GetSound(key)) sound->Play(position);
}
void SoundsManager::Stop(const std::string& key) {
    if (SoundController* sound = GetSound(key)) sound->Stop();
}
void SoundsManager::StopAll() {
    for (SoundController* sound : _sounds) sound->Stop();
}

}  // namespace game
