/*
 * Plays a window's animation like a video by setting the time of its ClipPlayer at each update.
 * Play and StepForward make the window if needed and set a flag; OnUpdate then moves the time,
 * samples the picture and raises the events. A negative time means that nothing has been shown
 * since the last stop.
 */
#include "engine/ui/VideoPlayer.h"

#include <cmath>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/Windows.h"

namespace engine {

DESCRIBE(VideoPlayer, Clip, Loops, PlaysAtOnce)

void VideoPlayer::SetClip(const VideoClip& clip) {
    if (clip == Clip && _picture != nullptr) return;
    Stop();
    Clip = clip;
    // Prepare does nothing while there is a picture, so the old one must go before another clip
    // can be made.
    if (_picture != nullptr) _picture->Object().Destroy();
    _picture = nullptr;
}

void VideoPlayer::Prepare() {
    if (_picture != nullptr || !Clip.Value() || Clip.Value()->empty()) return;
    std::string name = "videos/" + std::string(*Clip.Value());
    if (!Windows::Exists(name)) return Log::Warning("There is no video " + name);
    SceneObject* picture = Windows::Make(name, &GetTransform());
    // First among the siblings, so it is drawn below the player's other children.
    picture->GetTransform().SetSiblingIndex(0);
    _picture = picture->GetInChildren<ClipPlayer>(true);
    if (_picture == nullptr) Log::Warning("The video " + name + " has no ClipPlayer");
}

float VideoPlayer::Length() const { return _picture == nullptr ? 0 : _picture->Length(); }
// The small addition keeps a time just below a frame's start, through rounding, from counting as
// the frame before.
int VideoPlayer::Frame() const { return _time < 0 ? -1 : static_cast<int>(_time * FrameRate + 1e-3f); }

void VideoPlayer::Play() {
    Prepare();
    _isPlaying = _picture != nullptr;
}
void VideoPlayer::Pause() { _isPlaying = false; }
void VideoPlayer::Stop() {
    _isPlaying = _isStepping = false;
    _time = -1;
}
void VideoPlayer::StepForward() {
    Prepare();
    _isStepping = _picture != nullptr;
}

void VideoPlayer::OnEnabled() {
    if (PlaysAtOnce) Play();
}
void VideoPlayer::OnDisabled() { Stop(); }

void VideoPlayer::OnUpdate() {
    if (_picture == nullptr || !(_isPlaying || _isStepping)) return;
    int before = Frame();
    if (_time < 0) {
        _time = 0;
    } else {
        _time += _isStepping ? 1 / FrameRate : Clock::RealDelta();
    }
    _isStepping = false;
    bool isOver = _time >= Length();
    if (isOver) {
        // With a length of 2 s, 2.5 becomes 0.5 in a loop, and otherwise stays at 2, the last
        // picture.
        _time = Loops && Length() > 0 ? std::fmod(_time, Length()) : Length();
        _isPlaying = Loops;
    }
    _picture->SetNormalizedTime(Length() > 0 ? _time / Length() : 0);
    _picture->Sample();
    if (TellsFrames && Frame() != before) _onFrameReady(Frame());
    if (isOver) _onLoopPoint();  // last, as it may set another clip
}

}  // namespace engine
