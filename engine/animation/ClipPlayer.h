#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/TrackTargets.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

class AnimationClip;

/// Plays clips on its object and what is below it, without states: window parts, hints, props.
class ClipPlayer : public Component {
public:
    ClipPlayer();
    ~ClipPlayer() override;

    std::string DefaultClip;         // name
    std::vector<std::string> Clips;  // further ones that can be played by name
    bool PlaysAtOnce = false;        // when it gets active
    bool UsesRealTime = false;       // goes on while the game is paused

    const AnimationClip* Clip() const;  // what Play, Rewind and Sample work on; nullptr: none
    void SetClip(const AnimationClip* clip);

    void Play();
    bool Play(std::string_view name);  // false when it has no such clip
    bool IsPlaying() const { return _isPlaying; }
    void Stop();  // leaves everything as it is now, and the time at the start
    void Rewind() { SetNormalizedTime(0); }
    void Sample();         // shows the present time at once, whether it plays or not
    float Length() const;  // s; 0 without a clip
    bool Loops() const;
    float NormalizedTime() const;  // in clips; keeps growing when looping
    void SetNormalizedTime(float time);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend struct ClipPlayers;
    void Advance(float seconds);

    TrackTargets _targets;
    const AnimationClip* _clip = nullptr;
    float _time = 0;  // s
    bool _isPlaying = false, _hasChosen = false;

    DESCRIBED(ClipPlayer)
};

}  // namespace engine
