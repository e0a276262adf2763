/*
 * Badges subscribe to named counters of the notifications service and are active while the sum of
 * those counters is above 0. Construct stores the service and calls Initialize, which subscribes
 * to each key that Keys returns; a change then makes OnValueUpdate add up the counters again.
 * Derived classes supply the keys, and one of them also drives an animation. Keys is asked both
 * when subscribing and when adding up, so its answer has to be settled before Construct.
 */
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ui/notifications/IVisualNotificationsService.h"
#include "game/units/UnitPreset.h"

// Small badges on buttons, counting what waits for the player there.

namespace game {
namespace {

enum class VisualNotificationStyle { Count, Info };
DESCRIBE_ENUM(VisualNotificationStyle, Count, Info)

/// Shows the sum of some counters, or only that it isn't 0; hidden at 0.
class AbstractVisualNotificationView : public Component {
public:
    void Construct(IVisualNotificationsService* visualNotificationsService) {
        VisualNotificationsService = visualNotificationsService;
        Initialize();
    }

protected:
    virtual std::vector<std::string> Keys() const = 0;
    // The count passed in belongs to one counter only, so it is ignored. With counters at 2 and 3,
    // a change of the first to 0 must show 3, not 0. A key listed twice is added twice.
    virtual void OnValueUpdate(int /*count*/) {
        int sum = 0;
        for (const std::string& key : Keys()) sum += VisualNotificationsService->GetAmount(key).Value();
        // Label and icon are both optional. The style decides which of them is active, and the
        // label gets its text even while it is inactive.
        if (countLabel) {
            countLabel->Object().SetActive(style == VisualNotificationStyle::Count);
            countLabel->SetText(std::to_string(sum));
        }
        if (infoIcon) infoIcon->Object().SetActive(style == VisualNotificationStyle::Info);
        // Switches off the badge's own object. The subscriptions are kept, so a later change can
        // bring it back.
        Object().SetActive(sum > 0);
    }
    void Initialize() {
        // Clearing first lets Construct be called again, for another service or other keys,
        // without the old counters still reporting.
        _disposables.Clear();
        if (VisualNotificationsService == nullptr) return;
        for (const std::string& key : Keys()) {
            _disposables.Add(VisualNotificationsService->GetAmount(key).Subscribe(
                {this, [this](int count) { OnValueUpdate(count); }}));
        }
    }
    void OnDestroyed() override { _disposables.Clear(); }

    Ref<Image> infoIcon;
    Ref<Text> countLabel;
    VisualNotificationStyle style = VisualNotificationStyle::Count;
    IVisualNotificationsService* VisualNotificationsService = nullptr;

private:
    Subscriptions _disposables;
    DESCRIBED(AbstractVisualNotificationView)
};
DESCRIBE(AbstractVisualNotificationView, infoIcon, countLabel, style)

class VisualNotificationKeyView : public AbstractVisualNotificationView {
protected:
    std::vector<std::string> Keys() const override { return selectors; }

private:
    std::vector<std::string> selectors;
    DESCRIBED(VisualNotificationKeyView)
};
DESCRIBE_DERIVED(VisualNotificationKeyView, AbstractVisualNotificationView, selectors)

/// A badge that moves while something is waiting.
class AnimatedVisualNotificationView : public AbstractVisualNotificationView {
protected:
    std::vector<std::string> Keys() const override { return selectors; }
    void OnValueUpdate(int count) override {
        // The base goes first because it switches the object on or off, and Animate reads that
        // state.
        AbstractVisualNotificationView::OnValueUpdate(count);
        Animate();
    }
    void OnEnabled() override {
        if (!animation) return;
        animation->Rewind();
        // The rotation is set outright, so each enabling starts from the same pose wherever the
        // clip had left it.
        animation->GetTransform().SetLocalRotation({1, 0, 0, 0});
        Animate();
    }

private:
    void Animate() {
        if (!animation) return;
        Object().IsActive() ? animation->Play() : animation->Stop();
    }

    std::vector<std::string> selectors;
    Ref<ClipPlayer> animation;
    DESCRIBED(AnimatedVisualNotificationView)
};
DESCRIBE_DERIVED(AnimatedVisualNotificationView, AbstractVisualNotificationView, selectors, animation)

/// A badge that counts everything a hero could get.
class VisualNotificationUnitUpgradesView : public AbstractVisualNotificationView {
public:
    void SetUnit(IVisualNotificationsService* notificationsService, const UnitPreset* unit) {
        // The preset has to be stored before Construct, which already asks Keys for the names to
        // subscribe to.
        preset = unit;
        Construct(notificationsService);
    }

protected:
    std::vector<std::string> Keys() const override {
        // Without a unit there is nothing to subscribe to. For the id "hero" the keys are "hero",
        // "hero_skills", "hero_gadgets" and "hero_skins".
        if (preset == nullptr) return {};
        return {preset->id, preset->id + "_skills", preset->id + "_gadgets", preset->id + "_skins"};
    }

private:
    const UnitPreset* preset = nullptr;
    DESCRIBED(VisualNotificationUnitUpgradesView)
};
DESCRIBE_DERIVED(VisualNotificationUnitUpgradesView, AbstractVisualNotificationView, preset)

}  // namespace
}  // namespace game
