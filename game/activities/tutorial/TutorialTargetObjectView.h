#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/activities/tutorial/TutorialConfiguration.h"

namespace engine {
class Canvas;
class ClipPlayer;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

class ITutorialService;

/// Marks an object the tutorial can point at.
class TutorialTargetObjectView : public Component {
public:
    void Construct(ITutorialService* tutorialService);
    SceneObject& Target() const;
    void PlayAnimation();
    void StopAnimation();
    void LayerChange(bool up);  // above everything else, or back in its place

protected:
    void OnEnabled() override { Refresh(); }
    void OnDisabled() override { Refresh(); }

private:
    void Refresh();

    TutorialTargetObjectTag tutorialTargetObjectTag = TutorialTargetObjectTag::None;
    Ref<Transform> target;  // missing: its own object
    Ref<ClipPlayer> animation;
    Ref<Canvas> canvas;
    bool notifyOnEnable = false;  // the tutorial checks everything again when the object appears or disappears
    ITutorialService* _tutorialService = nullptr;
    DESCRIBED(TutorialTargetObjectView)
};

}  // namespace game
