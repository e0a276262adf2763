#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

namespace game {
using namespace engine;

// Triggers that react to the player.

class AbstractPlayerTrigger : public Component {
protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    virtual void OnPlayerEntered() = 0;

    DESCRIBED(AbstractPlayerTrigger)
};

/// Notifies code when the player enters.
class PlayerTrigger : public AbstractPlayerTrigger {
public:
    Event<>& OnTrigger() { return _onTrigger; }

protected:
    void OnPlayerEntered() override { _onTrigger(); }

private:
    Event<> _onTrigger;

    DESCRIBED(PlayerTrigger)
};

class ActivateGameObjectTrigger : public AbstractPlayerTrigger {
protected:
    void OnPlayerEntered() override;

private:
    Ref<SceneObject> target;
    bool activate = true;

    DESCRIBED(ActivateGameObjectTrigger)
};

struct LaunchAnimationData {
    std::string Name;  // a parameter of the animator
    float Value = 0;   // rounded to a whole number

    DESCRIBED(LaunchAnimationData)
};
/// Drives an animator for a while. Works only once.
class LaunchAnimationTrigger : public AbstractPlayerTrigger {
protected:
    void OnPlayerEntered() override;

private:
    Routine Drive();

    Ref<Animator> animator;
    float duration = 0;  // s
    std::vector<LaunchAnimationData> dataSet;
    bool _isLaunched = false;

    DESCRIBED(LaunchAnimationTrigger)
};

struct LaunchRotationAnimationData {
    Ref<Transform> transform;
    Quaternion targetRotation{1, 0, 0, 0};  // relative to its parent
    float speed = 1;                        // share of the turn per second
    float preDelay = 0;                     // s after the previous one has started

    DESCRIBED(LaunchRotationAnimationData)
};
/// Rotates things one after another. Works only once.
class LaunchRotationAnimationTrigger : public AbstractPlayerTrigger {
protected:
    void OnPlayerEntered() override;

private:
    Routine Launch();
    Routine Turn(int index);

    std::vector<LaunchRotationAnimationData> dataSet;
    bool _isLaunched = false;

    DESCRIBED(LaunchRotationAnimationTrigger)
};

}  // namespace game
