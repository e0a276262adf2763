#include "engine/render/CloudRenderer.h"

#include <algorithm>

namespace engine {

DESCRIBE(CloudRenderer, Materials, Amount)

namespace {
std::vector<CloudRenderer*>& Shown() {
    static std::vector<CloudRenderer*> s_shown;
    return s_shown;
}
}  // namespace

void CloudRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Shown().push_back(this);
}
void CloudRenderer::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(Shown(), this);
}

float CloudRenderer::Cover() {
    float most = 0;
    for (const CloudRenderer* clouds : Shown()) {
        const Material* look = clouds->MaterialAt(0);
        const float gone = look == nullptr ? 0 : look->GetFloat("_Dissolve_Progress");
        most = std::max(most, clouds->Amount * std::clamp(1 - gone, 0.0f, 1.0f));
    }
    return most;
}
float CloudRenderer::Lightning() {
    float most = 0;
    for (const CloudRenderer* clouds : Shown()) most = std::max(most, clouds->Glow);
    return most;
}

}  // namespace engine
