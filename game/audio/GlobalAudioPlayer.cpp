#include "game/audio/GlobalAudioPlayer.h"

#include "engine/base/Ref.h"
#include "engine/scene/Scene.h"
#include "game/audio/SoundKey.h"
#include "game/audio/sounds/ISoundsManager.h"

namespace game {

namespace {

ISoundsManager* Manager() {
    static Ref<ISoundsManager> manager;
    if (manager == nullptr) manager = Scene::FindFirst<ISoundsManager>();
    return manager.Get();
}

}  // namespace

void GlobalAudioPlayer::PlaySFX(const std::string& key) {
    if (ISoundsManager* manager = Manager()) manager->Play(key);
}
void GlobalAudioPlayer::PlaySFXAtPosition(const std::string& key, Vector3 position) {
    if (ISoundsManager* manager = Manager()) manager->Play(key, position);
}
void GlobalAudioPlayer::PlaySFX(const SoundKey& key) { PlaySFX(key.Key); }
void GlobalAudioPlayer::PlaySFXAtPosition(const SoundKey& key, Vector3 position) {
    PlaySFXAtPosition(key.Key, position);
}
void GlobalAudioPlayer::StopSFX(const std::string& key) {
    if (ISoundsManager* manager = Manager()) manager->Stop(key);
}

}  // namespace game
