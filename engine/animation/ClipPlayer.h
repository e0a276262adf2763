#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/TrackTargets.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

class AnimationClip;

/// Plays clips on its object and those below it, without states: window parts, hints, props.
class ClipPlayer : public Component {
public:
    ClipPlayer();
    ~ClipPlayer() override;

    std::string DefaultClip;         // name
    std::vector<std::string> Clips;  // more that can be played by name
    bool PlaysAtOnce = false;        // on activation
    bool UsesRealTime = false;       // goes on while the game is paused

    const AnimationClip* Clip() const;  // the one used by Play, Rewind and Sample; nullptr: none
    void SetClip(const AnimationClip* clip);

    void Play();
    bool Play(std::string_view name);  // false if it has no such clip
    bool IsPlaying() const { return _isPlaying; }
    void Stop();  // leaves the object as it is now, and resets the time
    void Rewind() { SetNormalizedTime(0); }
    void Sample();         // shows the present time at once, even if it isn't playing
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
