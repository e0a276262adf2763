#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/Pose.h"

namespace engine {

/// One animator's run through its controller: parameters, states, root speed and the blended pose. It knows nothing
/// about transforms.
class AnimatorRun {
public:
    AnimatorRun(Animator& animator, const AnimatorController& controller);

    const AnimatorGraph& Graph() const { return _graph; }
    float Value(int parameter) const { return _values[parameter]; }
    void SetValue(int parameter, float value) { _values[parameter] = value; }
    std::span<const std::unique_ptr<StateBehaviour>> Behaviours() const { return _behaviours; }
    float Weight(int layer) const { return _layers[layer].Weight; }
    void SetWeight(int layer, float weight) { _layers[layer].Weight = weight; }
    AnimatorState State(int layer) const;
    void Play(int state, int layer, float time);

    /// Updates transitions, behaviours and events; RootVelocity is valid after it. `velocity`: m/s, how the body really
    /// moved, horizontally and in its own space.
    void Advance(float seconds, Vector3 velocity);
    Vector3 RootVelocity() const { return _rootVelocity; }  // m/s, in the body's space
    /// How long the fall that ended in this frame took; below 0: no landing.
    float LandedAfter() const { return _landedAfter; }
    bool IsOnGround() const {
        const bool isCarried = _graph.CarriedParameter >= 0 && _values[_graph.CarriedParameter] != 0;
        return !isCarried && (_graph.GroundParameter < 0 || _values[_graph.GroundParameter] != 0);
    }
    float Lean() const;  // degrees, to the right

    /// Shows only the present states, at once.
    void EndFades();
    /// False if no clip of a person is playing.
    bool FindPose(Pose& pose);
    /// The playing clips that have tracks: call(clip, place in it).
    void ForEachTracked(const std::function<void(const AnimationClip&, float)>& call) const;

private:
    struct Leaf {
        const AnimationClip* Clip = nullptr;
        float Weight = 0;
    };
    struct Leaves {
        static constexpr int MostClips = 8, MostPicks = 4;
        Leaf Items[MostClips];
        int Count = 0;
        struct Pick {
            int Motion = 0;
            std::size_t Child = 0;
        };
        Pick Picks[MostPicks];  // choices made on the way to the clips
        int PickCount = 0;
        void Add(const AnimationClip* clip, float weight);
        void AddPick(int motion, std::size_t child);
        bool PicksOtherThan(const Leaves& before) const;
    };
    struct Layer {
        int State = 0;
        bool IsEntered = false;
        float Weight = 1;
        float Seconds = 0;  // in this state, at its speed
        float Loops = 0;
        float Length = 0;  // s, of the heaviest clip, at the state's speed
        float GaitShare = 0;
        float Side = 0;  // direction of walking, from straight ahead: rad
        Leaves Playing;
        Pose Now{}, From{};  // the last pose, and the one it fades from
        float Presence = 0, FromPresence = 0;
        Vector3 Velocity{0}, FromVelocity{0};
        float Fade = 1, FadeLength = 0;  // share
        int NextState = -1;              // asked for by Play
        float NextTime = 0;
    };

    const AnimatorGraph::State& StateOf(const Layer& layer, int index) const {
        return _graph.Layers[index].States[layer.State];
    }
    void RememberParameters(float seconds);
    bool Holds(const AnimatorGraph::Condition& condition, const Layer& layer) const;
    const AnimatorGraph::Transition* FindTransition(int index);
    bool IsOpen(const AnimatorGraph::Transition& transition, const Layer& layer) const;
    void Enter(int index, int state, const AnimatorGraph::Transition* by, float time, Vector3 velocity);
    void UpdateToEnd(int index, const AnimatorGraph::Transition& end);
    void StartFade(Layer& layer, float seconds);
    void Collect(int motion, float weight, Leaves& leaves) const;
    void Move(int index, float seconds);
    void CallEvents(const Layer& layer, float from) const;
    float PlaceIn(const AnimationClip& clip, const Layer& layer) const;
    void SamplePose(Layer& layer, int index);
    void Steer(const Layer& layer, Pose& pose) const;
    template <class Call> void TellBehaviours(int layer, int state, Call call);

    Animator& _animator;
    const AnimatorGraph& _graph;
    std::vector<float> _values, _lastValues;
    std::vector<float> _above;  // s, for each condition that depends on the past
    std::vector<bool> _dropped;
    std::vector<Layer> _layers;
    std::vector<std::unique_ptr<StateBehaviour>> _behaviours;
    std::vector<int> _usedTriggers;
    float _phase = 0;  // of the step, common to all gaits
    float _lastPhase = 0;
    Vector3 _rootVelocity{0};
    float _landedAfter = -1;
};

}  // namespace engine
