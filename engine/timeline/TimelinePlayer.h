#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/timeline/Timeline.h"

namespace engine {

enum class TimelineEnd : std::uint8_t { Stops, Holds, Loops };  // holds: keeps showing its last moment until stopped
DESCRIBE_ENUM(TimelineEnd, Stops, Holds, Loops)

/// Plays a timeline with the objects bound to its tracks.
class TimelinePlayer : public Component {
public:
    struct Binding {
        std::string Track;        // name
        Ref<SceneObject> Object;  // its path in the scene's or template's file
        DESCRIBED(Binding)
    };
    struct Output {
        const TimelineTrack* Source = nullptr;
        TimelineTarget Target;  // may be replaced at any time
    };

    const Timeline* Course = nullptr;
    std::vector<Binding> Bindings;
    TimelineEnd AtEnd = TimelineEnd::Stops;
    bool PlaysAtOnce = false;   // on activation
    bool UsesRealTime = false;  // goes on while the game is paused

    std::span<Output> Outputs();  // one for each track, in order
    float Duration() const;       // s, at normal speed

    void Play();   // from the start, even while holding its end, or from where it was paused
    void Pause();  // keeps showing the current moment
    void Stop();
    bool IsPlaying() const { return _state == State::Playing; }
    float Time() const { return _time; }  // s
    void SetTime(float time) { _time = time; }
    void Show();  // shows the current moment at once, even if it isn't playing

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }  // until stopped
    /// At the end, unless it holds there, and when stopped earlier.
    Event<>& OnStopped() { return _onStopped; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend struct TimelinePlayers;
    enum class State { Stopped, Playing, Paused };
    void Advance(float seconds);

    State _state = State::Stopped;
    float _time = 0, _speed = 1;
    const Timeline* _outputsOf = nullptr;
    std::vector<Output> _outputs;
    Event<> _onStopped;
    DESCRIBED(TimelinePlayer)
};

}  // namespace engine
