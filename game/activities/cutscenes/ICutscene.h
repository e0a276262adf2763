#pragma once
#include "engine/base/Event.h"
#include "game/activities/cutscenes/SceneGround.h"

namespace engine {
class IObjectResolver;
}

namespace game {
using namespace engine;

/// A timeline that includes things from the current world: the player, his car, the camera.
class ICutscene {
public:
    virtual ~ICutscene() = default;
    virtual float Duration() const = 0;                    // s; shorter if the player has already seen it
    virtual bool IsSeen() const = 0;                       // before Prepare: the player knows it
    virtual SceneGround Ground() const = 0;                // where nobody else should be
    virtual void Prepare(IObjectResolver& container) = 0;  // call it before each play
    virtual void Rebind() = 0;                             // call it just before Play
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual Event<>& OnComplete() = 0;
};

}  // namespace game
