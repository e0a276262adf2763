#include "engine/animation/AnimatorController.h"

#include <map>

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/ControllerReader.h"
#include "engine/base/Errors.h"

namespace engine {

AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;

std::span<const AnimatorParameter> AnimatorController::Parameters() const { return _graph->Parameters; }
std::span<const TriggerVariant> AnimatorController::Variants() const { return _graph->Variants; }

std::unique_ptr<AnimatorController> AnimatorController::Parse(std::string_view text, std::string_view source) {
    return ControllerReader::Read(text, source);
}

const AnimatorController& AnimatorController::Get(std::string_view name) {
    static std::map<std::string, std::unique_ptr<AnimatorController>, std::less<>> kept;
    auto found = kept.find(name);
    if (found == kept.end()) {
        std::string file = std::string(name) + ".controller";
        found = kept.emplace(std::string(name), Parse(ReadAnimationFile(file), file)).first;
    }
    return *found->second;
}

}  // namespace engine
