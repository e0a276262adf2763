#pragma once
#include <string>

#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Transform.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class Text;
}  // namespace engine

namespace game {
using namespace engine;

/// Slots that light up one after another: the children of a node, each with a group and a clip player. They are counted
/// from the last child backwards.
class LitSlots {
public:
    void SetItems(const Transform& items) { _items = &items; }
    int Count() const { return _items == nullptr ? 0 : _items->ChildCount(); }
    CanvasGroup& GroupOf(int slot) const;
    void ShowFirst(int count) const;  // and hides the others
    void Light(int slot) const;       // ignores slots that don't exist
    void HideAll() const;

private:
    SceneObject& At(int slot) const;
    const Transform* _items = nullptr;
};

/// How a label swells when its text changes.
struct Swelling {
    float Delay = 0.25f;  // s
    float Time = 0.15f;   // s, each way
    float Size = 1.5f;    // at its largest

    static Routine Play(Swelling way, Ref<Text> label, std::string text);
};

}  // namespace game
