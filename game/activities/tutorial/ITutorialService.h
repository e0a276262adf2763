#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "game/common/Ids.h"

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

struct MetaTutorialStep;

class ITutorialService {
public:
    virtual ~ITutorialService() = default;
    virtual Event<const MetaTutorialStep*>& StepUpdate() = 0;  // nullptr: there is none any more
    virtual bool IsFreePlayTutorialActive() const = 0;
    virtual void SetIsFreePlayTutorialActive(bool isActive) = 0;
    virtual void Update() = 0;
    virtual void RegisterTutorialObject(const std::string& tag, SceneObject* tutorialObject) = 0;
    virtual SceneObject* GetObjectByTag(const std::string& tag) const = 0;  // nullptr if there is none
    virtual bool HasEvent(const TutorialEventId& tutorialEvent) const = 0;
    virtual void AddEvent(const TutorialEventId& tutorialEvent) = 0;
};
struct TutorialEvents {
    static const TutorialEventId StartBuyAmmoTutorial;
    static const TutorialEventId CompleteBuyAmmoTutorial;
};
inline const TutorialEventId TutorialEvents::StartBuyAmmoTutorial{"StartBuyAmmoTutorial"};
inline const TutorialEventId TutorialEvents::CompleteBuyAmmoTutorial{"CompleteBuyAmmoTutorial"};
class ITutorialTargetObjectRegistry {
public:
    virtual ~ITutorialTargetObjectRegistry() = default;
    virtual void RegisterTargetObject(const std::string& tag, SceneObject* targetObject) = 0;
    virtual void UnregisterTargetObject(const std::string& tag, SceneObject* targetObject) = 0;
    virtual std::vector<SceneObject*> FindTargetObjects(const std::string& tag) const = 0;
};

/// Tells the conditions of a skill tutorial about its progress.
class ISkillTutorialContext {
public:
    virtual ~ISkillTutorialContext() = default;
    virtual float CurrentStepActivationTimestamp() const = 0;  // s of real time since the game started
};

}  // namespace game
