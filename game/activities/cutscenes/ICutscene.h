#pragma once
#include "engine/base/Event.h"
#include "game/activities/cutscenes/SceneGround.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

/// A timeline that plays with objects of the running game: the player, his car, the camera.
class ICutscene {
public:
    virtual ~ICutscene() = default;
    virtual float Duration() const = 0;                    // s; only the remaining part if the player has already seen
                                                           // it
    virtual SceneGround Ground() const = 0;                // where nobody else should stand
    virtual void Prepare(IObjectResolver& container) = 0;  // before each play
    virtual void Rebind() = 0;                             // just before Play
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual Event<>& OnComplete() = 0;
};

}  // namespace game
