#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/timeline/TimelinePlayer.h"
#include "game/activities/cutscenes/ICutscene.h"
#include "game/activities/cutscenes/ICutsceneRebinder.h"

namespace game {
using namespace engine;

struct CutsceneRebindBundle {
    Ref<TimelinePlayer> Director;  // the player whose tracks they change
    std::vector<std::shared_ptr<ICutsceneRebinder>> Rebinders;

    DESCRIBED(CutsceneRebindBundle)
};

class SequentialCutscene : public Component, public ICutscene {
public:
    float Duration() const override;
    bool IsSeen() const override;
    SceneGround Ground() const override;
    void Prepare(IObjectResolver& container) override;
    void Rebind() override;
    void Play() override;
    void Stop() override;
    Event<>& OnComplete() override { return _onComplete; }
    /// In place of the whole scene, when its mission goes on: whoever stayed after it is there. Also for a template.
    void Resume(IObjectResolver& container) const;

    bool setActiveInPlaying = true;  // its object is only active while it plays
    TimelinePlayer* director = nullptr;
    std::vector<CutsceneRebindBundle> rebindBundleSet;  // applied in this order

protected:
    void OnCreated() override;

private:
    void Complete();

    Event<> _onComplete;
    Subscription _stops;
    std::optional<float> _start;               // s skipped at the start; known once prepared
    std::vector<ICutsceneRebinder*> _rebound;  // their changes must be undone, even after a failure
    bool _isCompleted = true;
    DESCRIBED(SequentialCutscene)
};

}  // namespace game
