#pragma once
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"

namespace engine {

class ClipPlayer;

/// Plays an animation in its rectangle. This is a separate window, content/ui/videos/NAME.json, whose root is a
/// ClipPlayer: so it is sharp at every size, and follows the game's clock.
class VideoPlayer : public Component {
public:
    static constexpr float FrameRate = 30;  // 1/s
    VideoClip Clip;
    bool Loops = false;
    bool PlaysAtOnce = false;  // on activation
    bool TellsFrames = false;  // whether OnFrameReady is raised

    void SetClip(const VideoClip& clip);  // stops the previous one, whose last picture stays until the new one's first
    void Prepare();
    void Play();
    void Pause();
    void Stop();
    void StepForward();  // by one frame, which is shown in the next update
    bool IsPlaying() const { return _isPlaying; }
    int Frame() const;     // -1: none shown yet
    float Length() const;  // s; 0 until it is prepared

    Event<int>& OnFrameReady() { return _onFrameReady; }  // its number
    Event<>& OnLoopPoint() { return _onLoopPoint; }       // at the end, even if it doesn't loop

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
