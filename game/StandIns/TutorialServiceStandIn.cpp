/*
 * Binds a tutorial service that shows no steps but still keeps tutorial events. HasEvent and
 * AddEvent go straight to the progress service, so an event added here is visible to others who
 * ask that service. The rest does nothing, and the step event is not raised.
 */
#include "engine/container/Implements.h"
#include "game/Features/Tutorial/Services/ITutorialService.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Services/ITutorialProgressService.h"

namespace game {
namespace {

/// Remembers what happened, and teaches nothing.
class NoTutorial final : public Implements<ITutorialService> {
public:
    explicit NoTutorial(ITutorialProgressService* progress) : _progress(progress) {}
    Event<const MetaTutorialStep*>& StepUpdate() override { return _stepUpdate; }
    bool IsFreePlayTutorialActive() const override { return false; }
    void SetIsFreePlayTutorialActive(bool) override {}
    void Update() override {}
    void RegisterTutorialObject(const std::string&, SceneObject*) override {}
    // Registered objects are not kept, so this gives null even for a tag that was registered
    // before.
    SceneObject* GetObjectByTag(const std::string&) const override { return nullptr; }
    bool HasEvent(const TutorialEventId& tutorialEvent) const override { return _progress->HasEvent(tutorialEvent); }
    void AddEvent(const TutorialEventId& tutorialEvent) override { _progress->AddEvent(tutorialEvent); }

private:
    // Not owned here; it has to outlive this service.
    ITutorialProgressService* _progress;
    Event<const MetaTutorialStep*> _stepUpdate;
};

}  // namespace

STAND_IN(TutorialService) { builder.BindInterfacesTo<NoTutorial>(); }

}  // namespace game
