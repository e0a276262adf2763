#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

namespace engine {

class ClipPlayer;

/// Shows moving pictures on its rectangle. One is a window of its own, content/ui/videos/NAME.json, whose root is a
/// ClipPlayer; so it is sharp in every size, and runs by the game's clock.
class VideoPlayer : public Component {
public:
    static constexpr float FrameRate = 30;  // 1/s
    VideoClip Clip;
    bool Loops = false;
    bool PlaysAtOnce = false;  // when it gets active
    bool TellsFrames = false;  // whether OnFrameReady is told

    void SetClip(const VideoClip& clip);  // stops the one before; its last picture stays until the first of this one
    void Prepare();
    void Play();
    void Pause();
    void Stop();
    void StepForward();  // by one frame, which is shown in the next update
    bool IsPlaying() const { return _isPlaying; }
    int Frame() const;     // -1: none was shown
    float Length() const;  // s; 0 until it is prepared

    Event<int>& OnFrameReady() { return _onFrameReady; }  // its number
    Event<>& OnLoopPoint() { return _onLoopPoint; }       // at the end, also of one that doesn't loop

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    Ref<ClipPlayer> _picture;
    bool _isPlaying = false, _isStepping = false;
    float _time = -1;  // s
    Event<int> _onFrameReady;
    Event<> _onLoopPoint;
    DESCRIBED(VideoPlayer)
};

}  // namespace engine
