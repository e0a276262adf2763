#include "game/performance/ShaderSettings.h"

#include "engine/program/Window.h"
#include "engine/render/GlTools.h"

namespace game {

DESCRIBE(ShaderSettings, shaderVariantCollection)

void ShaderSettings::WarmUp() const {
    if (!Window::IsOpen()) return;
    for (const std::string& program : shaderVariantCollection) PrepareProgram(program);
}

}  // namespace game
