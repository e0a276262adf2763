#include "engine/animation/ClipPlayer.h"
#include "engine/container/ObjectResolver.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/tutorial/ITutorialService.h"
#include "game/activities/tutorial/TutorialConfiguration.h"

namespace game {
namespace {

/// Lets tutorials find an object by a tag.
class TutorialTagObjectView : public Component {
public:
    void Construct(ITutorialTargetObjectRegistry* tutorialTargetObjectRegistry) {
        _tutorialTargetObjectRegistry = tutorialTargetObjectRegistry;
        _tutorialTargetObjectRegistry->RegisterTargetObject(tutorialTargetObjectTag, &Object());
    }

protected:
    void OnDestroyed() override {
        if (_tutorialTargetObjectRegistry == nullptr) return;
        _tutorialTargetObjectRegistry->UnregisterTargetObject(tutorialTargetObjectTag, &Object());
    }

private:
    std::string tutorialTargetObjectTag;
    ITutorialTargetObjectRegistry* _tutorialTargetObjectRegistry = nullptr;
    DESCRIBED(TutorialTagObjectView)
};
DESCRIBE(TutorialTagObjectView, tutorialTargetObjectTag)

/// Does something to all objects with a tag.
struct TutorialAction : ITutorialAction {
    void Execute(IObjectResolver& resolver) final {
        for (SceneObject* target :
             resolver.Resolve<ITutorialTargetObjectRegistry>()->FindTargetObjects(targetObjectTag)) {
            Execute(*target);
        }
    }
    virtual void Execute(SceneObject& target) = 0;
    std::string targetObjectTag;
    DESCRIBED(TutorialAction)
};
DESCRIBE(TutorialAction, targetObjectTag)

struct EnableGameObjectAction final : TutorialAction {
    using TutorialAction::Execute;
    void Execute(SceneObject& target) override { target.SetActive(true); }
    DESCRIBED(EnableGameObjectAction)
};
DESCRIBE_DERIVED(EnableGameObjectAction, TutorialAction)

struct DisableGameObjectAction final : TutorialAction {
    using TutorialAction::Execute;
    void Execute(SceneObject& target) override { target.SetActive(false); }
    DESCRIBED(DisableGameObjectAction)
};
DESCRIBE_DERIVED(DisableGameObjectAction, TutorialAction)

struct PlayAnimationAction final : TutorialAction {
    using TutorialAction::Execute;
    void Execute(SceneObject& target) override {
        constexpr bool IsHiddenToo = true;  // if hidden behind a film, it plays once it is visible
        if (auto* animation = target.GetInChildren<ClipPlayer>(IsHiddenToo)) animation->Play(animationClipName);
    }
    std::string animationClipName;
    DESCRIBED(PlayAnimationAction)
};
DESCRIBE_DERIVED(PlayAnimationAction, TutorialAction, animationClipName)

/// Stops an animation and rewinds it.
struct StopAnimationAction final : TutorialAction {
    using TutorialAction::Execute;
    void Execute(SceneObject& target) override {
        auto* animation = target.GetInChildren<ClipPlayer>();
        if (animation == nullptr) return;
        animation->Rewind();
        animation->Sample();
        animation->Stop();
    }
    DESCRIBED(StopAnimationAction)
};
DESCRIBE_DERIVED(StopAnimationAction, TutorialAction)

}  // namespace
}  // namespace game
