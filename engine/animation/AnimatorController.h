#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class AnimationClip;
struct Skeleton;

/// For parameters and states; never -1.
constexpr int NameHash(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return hash == ~0u ? 1 : static_cast<int>(hash);
}

enum class ParameterKind : std::uint8_t { Float, Int, Bool, Trigger };
struct AnimatorParameter {
    std::string Name;
    ParameterKind Kind = ParameterKind::Float;
    float Default = 0;
};

/// The animation that a trigger starts, for each value of its "…Id" parameter.
struct TriggerVariant {
    std::string Trigger;
    int Id = 0;
    const AnimationClip* Clip = nullptr;
    float Seconds = 0;  // at the state's own speed
};

struct AnimatorGraph;

/// States, transitions, blends and layers of an animator, as authored in content/animation/NAME.controller, which
/// explains the format in its first lines. Shared by all its users; lives until the program ends.
class AnimatorController {
public:
    static const AnimatorController& Get(std::string_view name);
    /// `source` names the text in messages.
    static std::unique_ptr<AnimatorController> Parse(std::string_view text, std::string_view source);
    ~AnimatorController();

    const std::string& Name() const { return _name; }
    std::span<const AnimatorParameter> Parameters() const;
    std::span<const TriggerVariant> Variants() const;
    const AnimatorGraph& Graph() const { return *_graph; }  // for the animator only

private:
    AnimatorController();
    friend class ControllerReader;
    std::string _name;
    std::unique_ptr<AnimatorGraph> _graph;
};

}  // namespace engine
