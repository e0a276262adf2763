#include "game/activities/tutorial/TutorialTargetObjectView.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/activities/tutorial/ITutorialService.h"

namespace game {

DESCRIBE(TutorialTargetObjectView, tutorialTargetObjectTag, target, animation, canvas, notifyOnEnable)

void TutorialTargetObjectView::Construct(ITutorialService* tutorialService) {
    _tutorialService = tutorialService;
    _tutorialService->RegisterTutorialObject(NameOf(tutorialTargetObjectTag), &Object());
}

SceneObject& TutorialTargetObjectView::Target() const { return target ? target->Object() : Object(); }

void TutorialTargetObjectView::PlayAnimation() {
    StopAnimation();
    if (!animation) return;
    animation->UsesRealTime = true;
    animation->Play();
}
void TutorialTargetObjectView::StopAnimation() {
    if (!animation) return;
    animation->Stop();
    animation->Rewind();
    animation->GetTransform().SetRotation({1, 0, 0, 0});
}
void TutorialTargetObjectView::LayerChange(bool up) {
    constexpr int UpLayer = 5;
    if (!canvas) return;
    canvas->OverridesSorting = up;
    canvas->Order = up ? UpLayer : 0;
}

void TutorialTargetObjectView::Refresh() {
    StopAnimation();
    if (notifyOnEnable && _tutorialService != nullptr) _tutorialService->Update();
}

}  // namespace game
