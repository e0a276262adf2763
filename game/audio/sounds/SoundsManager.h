#pragma once
#include <map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "game/audio/IAudioManager.h"
#include "game/audio/sounds/ISoundController.h"
#include "game/audio/sounds/ISoundsManager.h"
#include "game/common/Singletone.h"

namespace game {

class IConfigProviderService;
class SoundController;

/// All sounds of the game, by key. The player can switch them off.
class SoundsManager : public Singletone<SoundsManager>, public ISoundsManager, public IAudioManager {
public:
    static constexpr const char* SoundsKey = "Sounds";
    void Construct(IConfigProviderService* configProviderService) { _configProviderService = configProviderService; }

    void Play(const std::string& key) override { Play(key, Vector3{0}); }
    void Play(const std::string& key, Vector3 position) override;
    void Stop(const std::string& key) override;
    void StopAll() override;
    bool Enabled() const override { return _isSoundEnabled; }
    void SetEnabled(bool enabled) override;
    void Mute() override;
    void UnMute() override;

protected:
    void OnCreated() override;

private:
    void ApplyPreference();
    ISoundController& GetSound(const std::string& key);  // an EmptySound if it is missing or sounds are off

    std::map<std::string, float> _defaultVolumes;  // dB, by mixer parameter
    std::vector<Ref<AbstractSoundController>> _sounds;
    EmptySound _silence;
    bool _isSoundEnabled = true;
    std::vector<std::string> _soundVolumeParameters;
    const SoundController* SoundControllerTemplate = nullptr;
    IConfigProviderService* _configProviderService = nullptr;
    DESCRIBED(SoundsManager)
};

}  // namespace game
