/*
 * Walks the interface trees of the loaded scenes in drawing order and gives each visible node the
 * opacity, touch permission and clipping that it gets from the nodes above it. Drawing, hit
 * testing and the lists of touchable nodes and texts share this one walk, so they agree on order
 * and visibility. Searching by path and summing up opacity go through the tree on their own.
 * Nothing is kept between calls: every call starts again from the scenes' roots.
 */
#include "engine/ui/UiTree.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <glm/geometric.hpp>
#include <string>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

/// Settings inherited from the parents.
struct Inherited {
    float Alpha = 1;
    bool IsTouchable = true;
    UiBatch::ClipBox Clip;
};
// A canvas that waits for its turn. From holds what a nested canvas would have inherited at its
// place in the tree, so it keeps its parents' opacity and clipping although it is drawn later; a
// root canvas starts with the defaults.
struct Layer {
    int Order;
    UiTransform* Node;
    Inherited From;
};

bool IsShown(const UiTransform& node) { return node.Object().IsActive() && !node.Object().IsDoomed(); }
/// Just switched off: it is still fading out, but can't be used.
bool IsLeaving(const UiTransform& node) {
    return node.Parts.Group != nullptr && !node.Object().IsDoomed() && node.Parts.Group->Presence() > 0;
}

// Measured between points already turned into pixels, so the node's scale and rotation are
// included. A rect 200 wide that covers 100 pixels has half.x 50 and scale 0.5, so a radius of 20
// becomes 10.
UiBatch::ClipBox ClipOf(const UiTransform& node, float radius) {
    Rect rect = node.LocalRect();
    Vector2 centre(node.ToWorld({rect.Centre(), 0}));
    Vector2 right(node.ToWorld({rect.Max().x, rect.Centre().y, 0}));
    Vector2 top(node.ToWorld({rect.Centre().x, rect.Max().y, 0}));
    Vector2 half{glm::distance(right, centre), glm::distance(top, centre)};
    float scale = rect.Size.x > 0 ? half.x * 2 / rect.Size.x : 1;
    // The direction of the node's x axis, as cosine and sine. A node without width has none and
    // counts as not rotated, which avoids dividing by 0.
    Vector2 turn = half.x > 0 ? (right - centre) / half.x : Vector2{1, 0};
    return {centre, half, turn, std::min(radius * scale, std::min(half.x, half.y))};
}

/// One clipping inside another: exact while neither is rotated, otherwise only the inner one.
UiBatch::ClipBox Cut(const UiBatch::ClipBox& outer, const UiBatch::ClipBox& inner) {
    // A very wide outer box counts as no limit. An inner box with round corners is returned whole
    // as well, as the box made below has square ones.
    if (outer.Half.x > 1e5f || std::abs(outer.Turn.y) > 1e-3f || std::abs(inner.Turn.y) > 1e-3f || inner.Radius > 0)
        return inner;
    Vector2 low = glm::max(outer.Centre - outer.Half, inner.Centre - inner.Half);
    // The outer max keeps the size from becoming negative when the boxes don't meet: 0 to 10 with
    // 20 to 30 gives low 20 and high 20, an empty box.
    Vector2 high = glm::max(glm::min(outer.Centre + outer.Half, inner.Centre + inner.Half), low);
    return {(low + high) * 0.5f, (high - low) * 0.5f, {1, 0}, 0};
}

// Turns the pixel into the box's own axes, then compares its distance from the box shrunk by the
// radius. With Half 50, 50 and Radius 10, the edge point 50, 0 gives q 10, -40 and distance 10, so
// it is inside; the corner 50, 50 gives 14.1 and is outside.
bool Contains(const UiBatch::ClipBox& clip, Vector2 pixel) {
    Vector2 d = pixel - clip.Centre;
    Vector2 local{d.x * clip.Turn.x + d.y * clip.Turn.y, -d.x * clip.Turn.y + d.y * clip.Turn.x};
    Vector2 q = glm::abs(local) - clip.Half + Vector2{clip.Radius};
    return glm::length(glm::max(q, Vector2{0})) + std::min(std::max(q.x, q.y), 0.0f) <= clip.Radius;
}

// Only opacity and touches can be freed from the parents; the clipping stays. With a presence of
// 1, a group of 0.5 inside one of 0.5 gives 0.25, or 0.5 if it ignores its parents.
Inherited Enter(const UiTransform& node, Inherited from) {
    if (const CanvasGroup* group = node.Parts.Group; group != nullptr && group->IsEnabled()) {
        if (group->IgnoresParents) from.Alpha = 1;
        from.Alpha *= std::clamp(group->Alpha, 0.0f, 1.0f) * group->Presence();
        from.IsTouchable = (group->IgnoresParents || from.IsTouchable) && group->BlocksTouches;
    }
    return from;
}

// Applied after the node itself was visited, so a mask cuts its children but not its own graphic.
Inherited Below(const UiTransform& node, Inherited own) {
    const Mask* mask = node.Parts.Mask;
    if (mask != nullptr && mask->IsEnabled()) own.Clip = Cut(own.Clip, ClipOf(node, mask->Radius));
    return own;
}

bool TakesTouches(const UiTransform& node, const Inherited& own) {
    const Graphic* graphic = node.Parts.Graphic;
    return graphic != nullptr && graphic->IsTouchable && graphic->IsEnabled() && own.IsTouchable;
}

/// Calls visit(node, inherited) for everything visible, in drawing order.
template <class Visit> void Walk(const Visit& visit, bool leavingToo = false) {
    std::vector<Layer> layers;
    for (Scene* scene : Scene::Loaded()) {
        for (SceneObject* root : scene->Roots()) {
            UiTransform* rect = root->GetUiTransform();
            if (rect != nullptr && rect->Parts.Canvas != nullptr)
                layers.push_back({rect->Parts.Canvas->Order, rect, {}});
        }
    }
    // Visits a node before its children, so children lie above their parent and later siblings
    // above earlier ones. A node that isn't shown ends its whole branch.
    auto tree = [&](auto& self, UiTransform& node, const Inherited& from, bool isTop) -> void {
        if (!IsShown(node) && !(leavingToo && IsLeaving(node))) return;
        const Canvas* canvas = node.Parts.Canvas;
        // isTop keeps a canvas from being put off a second time when its own turn has come.
        if (!isTop && canvas != nullptr && canvas->OverridesSorting && canvas->IsEnabled()) {
            layers.push_back({canvas->Order, &node, from});
            return;
        }
        if (canvas != nullptr && !canvas->IsEnabled()) return;
        Inherited own = Enter(node, from);
        visit(node, own);
        Inherited below = Below(node, own);
        for (int i = 0; i < node.ChildCount(); ++i) {
            if (UiTransform* child = node.Child(i)->AsUi()) self(self, *child, below, false);
        }
    };
    // Layers found meanwhile are drawn when their turn comes.
    std::stable_sort(layers.begin(), layers.end(), [](const Layer& a, const Layer& b) { return a.Order < b.Order; });
    for (std::size_t i = 0; i < layers.size(); ++i) {
        // A copy, as the walk below may add to layers and so move its elements.
        Layer layer = layers[i];
        std::size_t known = layers.size();
        tree(tree, *layer.Node, layer.From, true);
        // Only the layers still to come are sorted. A canvas of order 2 found inside one of order
        // 5 is therefore drawn after it, not before; among equal orders, those known earlier come
        // first.
        if (layers.size() > known) {
            std::stable_sort(layers.begin() + static_cast<std::ptrdiff_t>(i) + 1, layers.end(),
                             [](const Layer& a, const Layer& b) { return a.Order < b.Order; });
        }
    }
}

}  // namespace

void UiTree::Draw(UiBatch& batch) {
    batch.Begin();
    // Nodes that are leaving are included here, so that they can be seen fading out; the other
    // walks leave them out.
    Walk(
        [&](UiTransform& node, const Inherited& own) {
            const Graphic* graphic = node.Parts.Graphic;
            if (graphic == nullptr || !graphic->IsDrawn || !graphic->IsEnabled() || own.Alpha < 0.004f) return;
            Vector3 origin = node.Position();
            // One local unit along each axis, in pixels: this carries the node's rotation and
            // scale to the batch.
            Vector2 right = Vector2(node.ToWorld({1, 0, 0}) - origin), up = Vector2(node.ToWorld({0, 1, 0}) - origin);
            float scale = glm::length(up);
            if (scale < 1e-4f) return;
            batch.SetPlace(Vector2(origin), right, up, scale, own.Alpha,
                           graphic->IsCutByMasks ? own.Clip : UiBatch::ClipBox{});
            graphic->Draw(batch);
        },
        true);
}

// The walk doesn't stop at the first match: each later one replaces it, and the last in drawing
// order is the topmost. The rect is tested in the node's own units, the clipping in pixels.
UiTransform* UiTree::Hit(Vector2 pixel) {
    UiTransform* hit = nullptr;
    Walk([&](UiTransform& node, const Inherited& own) {
        if (!TakesTouches(node, own)) return;
        Vector2 local{0};
        node.ScreenToLocal(pixel, local);
        if (node.LocalRect().Contains(local) && Contains(own.Clip, pixel)) hit = &node;
    });
    return hit;
}

std::vector<UiTransform*> UiTree::Touchable() {
    std::vector<UiTransform*> all;
    Walk([&](UiTransform& node, const Inherited& own) {
        if (TakesTouches(node, own)) all.push_back(&node);
    });
    return all;
}

std::vector<const Text*> UiTree::Texts() {
    std::vector<const Text*> all;
    Walk([&](const UiTransform& node, const Inherited& own) {
        // The cast gives nullptr for a node without a graphic too, so one test covers both cases.
        const auto* text = dynamic_cast<const Text*>(node.Parts.Graphic);
        if (text != nullptr && text->IsEnabled() && !text->Value.empty() && own.Alpha > 0) all.push_back(text);
    });
    return all;
}

UiTransform* UiTree::Find(std::string_view path, bool inactiveToo) {
    // Splits at the last colon and resolves the left part first: "List:2/Row:1" finds "List:2/Row"
    // by another call, then takes its first child.
    if (const std::size_t colon = path.rfind(':'); colon != std::string_view::npos) {
        const UiTransform* parent = Find(path.substr(0, colon), inactiveToo);
        // atoi stops at the slash, so "2/Label" gives 2. A text without a number gives 0, which is
        // refused below, as children count from 1.
        const int number = std::atoi(std::string(path.substr(colon + 1)).c_str());
        if (parent == nullptr || number < 1 || number > parent->ChildCount()) return nullptr;
        Transform* child = parent->Child(number - 1);
        const std::size_t slash = path.find('/', colon);
        if (slash != std::string_view::npos) child = child->Find(path.substr(slash + 1));
        return child == nullptr ? nullptr : child->AsUi();
    }
    std::string_view first = path.substr(0, path.find('/'));
    auto search = [&](auto& self, UiTransform& node) -> UiTransform* {
        if (!inactiveToo && !IsShown(node)) return nullptr;
        if (node.Object().Name() == first) {
            if (first.size() == path.size()) return &node;
            // If the rest of the path isn't found here, the search goes on among the children, so
            // another node with the same first name still gets its chance.
            Transform* found = node.Transform::Find(path.substr(first.size() + 1));
            if (found != nullptr && found->AsUi() != nullptr) return found->AsUi();
        }
        for (int i = 0; i < node.ChildCount(); ++i) {
            UiTransform* child = node.Child(i)->AsUi();
            if (UiTransform* found = child == nullptr ? nullptr : self(self, *child)) return found;
        }
        return nullptr;
    };
    for (Scene* scene : Scene::Loaded()) {
        for (SceneObject* root : scene->Roots()) {
            UiTransform* rect = root->GetUiTransform();
            if (UiTransform* found = rect == nullptr ? nullptr : search(search, *rect)) return found;
        }
    }
    return nullptr;
}

// Multiplies upwards from the node: 0.5 inside 0.8 gives 0.4. A group that ignores its parents
// still counts itself before the loop ends. A fade's presence isn't part of the result.
float UiTree::OpacityOf(const UiTransform& node) {
    float alpha = 1;
    for (const UiTransform* at = &node; at != nullptr; at = at->UiParent()) {
        if (at->Parts.Group == nullptr || !at->Parts.Group->IsEnabled()) continue;
        alpha *= at->Parts.Group->Alpha;
        if (at->Parts.Group->IgnoresParents) break;
    }
    return alpha;
}

}  // namespace engine
