#include "engine/timeline/TimelinePlayer.h"

#include <algorithm>
#include <cmath>
#include <exception>

#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(TimelinePlayer::Binding, Track, Object)
DESCRIBE(TimelinePlayer, Course, Bindings, AtEnd, PlaysAtOnce, UsesRealTime)

struct TimelinePlayers {
    static std::vector<TimelinePlayer*>& All() {
        static std::vector<TimelinePlayer*> all;
        return all;
    }
    static void AdvanceAll() {
        std::vector<TimelinePlayer*>& all = All();
        for (std::size_t i = 0; i < all.size(); ++i) {
            if (all[i] == nullptr) continue;
            try {
                all[i]->Advance(all[i]->UsesRealTime ? Clock::RealDelta() : Clock::Delta());
            } catch (...) {
                Log::Exception(std::current_exception(), "timeline");
            }
        }
        std::erase(all, nullptr);
    }
};

namespace {

// Before the animators, so that bodies are in place when the poses are calculated.
const FrameHook s_advance{FramePhase::Tweens, &TimelinePlayers::AdvanceAll};

}  // namespace

void TimelinePlayer::OnEnabled() {
    TimelinePlayers::All().push_back(this);
    if (PlaysAtOnce) Play();
}

void TimelinePlayer::OnDisabled() {
    auto found = std::find(TimelinePlayers::All().begin(), TimelinePlayers::All().end(), this);
    if (found != TimelinePlayers::All().end()) *found = nullptr;
    Stop();
}

std::span<TimelinePlayer::Output> TimelinePlayer::Outputs() {
    if (_outputsOf == Course) return _outputs;
    _outputsOf = Course;
    _outputs.clear();
    for (const auto& track : Course->Tracks) {
        auto bound = std::find_if(Bindings.begin(), Bindings.end(),
                                  [&](const Binding& binding) { return binding.Track == track->Name; });
        SceneObject* object = bound == Bindings.end() ? nullptr : bound->Object.Get();
        _outputs.push_back({track.get(), object == nullptr ? TimelineTarget() : track->Choose(*object)});
    }
    return _outputs;
}

float TimelinePlayer::Duration() const { return Course == nullptr ? 0 : Course->Length; }

void TimelinePlayer::Play() {
    const bool isOver = _time >= Duration();  // it may be holding its last moment
    if (Course == nullptr || (_state == State::Playing && !isOver)) return;
    if (isOver) _time = 0;
    _state = State::Playing;
    Show();
}

void TimelinePlayer::Pause() {
    if (_state == State::Playing) _state = State::Paused;
}

void TimelinePlayer::Stop() {
    if (_state == State::Stopped) return;
    _state = State::Stopped;
    _time = 0;
    _speed = 1;
    _onStopped();
}

void TimelinePlayer::Show() {
    if (Course == nullptr) return;
    Outputs();
    for (std::size_t i = 0; i < _outputs.size(); ++i) {  // showing one may change the bindings
        if (SceneObject* object = _outputs[i].Target.Object()) {
            _outputs[i].Source->Show(*object, GetTransform(), _time);
        }
    }
}

void TimelinePlayer::Advance(float seconds) {
    if (_state == State::Stopped) return;
    if (_state == State::Playing) _time += seconds * _speed;
    bool isOver = _time >= Duration();
    if (isOver && AtEnd == TimelineEnd::Loops && Duration() > 0) {
        _time = std::fmod(_time, Duration());
        isOver = false;
    }
    if (isOver) _time = Duration();
    Show();
    if (isOver && AtEnd == TimelineEnd::Stops) Stop();
}

}  // namespace engine
