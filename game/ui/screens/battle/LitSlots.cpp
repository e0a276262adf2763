#include "game/ui/screens/battle/LitSlots.h"

#include <utility>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace game {

SceneObject& LitSlots::At(int slot) const { return _items->Child(Count() - 1 - slot)->Object(); }
CanvasGroup& LitSlots::GroupOf(int slot) const { return *At(slot).Get<CanvasGroup>(); }

void LitSlots::ShowFirst(int count) const {
    for (int slot = 0; slot < Count(); ++slot) {
        At(slot).SetActive(slot < count);
        GroupOf(slot).Alpha = 1;
    }
}
void LitSlots::Light(int slot) const {
    if (slot >= 0 && slot < Count()) At(slot).Get<ClipPlayer>()->Play("HitDamage_Show");
}
void LitSlots::HideAll() const {
    for (int slot = 0; slot < Count(); ++slot) {
        GroupOf(slot).Alpha = 0;
        At(slot).Get<ClipPlayer>()->Play("HitDamage_Hide");
    }
}

Routine Swelling::Play(Swelling way, Ref<Text> label, std::string text) {
    co_await Seconds{way.Delay};
    for (const bool grows : {true, false}) {
        for (float elapsed = 0; label && elapsed < way.Time; elapsed += Clock::Delta()) {
            const float share = Clamp01(elapsed / way.Time);
            label->GetTransform().SetLocalScale(Vector3{1 + (way.Size - 1) * (grows ? share : 1 - share)});
            co_await NextFrame{};
        }
        if (!label) co_return;
        if (grows) label->SetText(text);
    }
    label->GetTransform().SetLocalScale(Vector3{1});
}

}  // namespace game
