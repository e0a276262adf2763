#include "engine/audio/AudioListener.h"

#include <vector>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

std::vector<AudioListener*>& All() {
    static auto& all = *new std::vector<AudioListener*>;
    return all;
}

}  // namespace

DESCRIBE(AudioListener)

void AudioListener::OnEnabled() { All().push_back(this); }
void AudioListener::OnDisabled() { std::erase(All(), this); }

const Transform* AudioListener::Present() {
    if (!All().empty()) return &All().back()->GetTransform();
    const Camera* camera = Camera::Main();
    return camera == nullptr ? nullptr : &camera->GetTransform();
}

}  // namespace engine
