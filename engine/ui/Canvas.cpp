#include "engine/ui/Canvas.h"

#include <algorithm>
#include <vector>

#include "engine/base/Recycled.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/UiTransform.h"

namespace engine {
namespace {

struct Events {
    Event<> WillLayout, WillDraw;
    std::vector<Canvas*> Canvases;
};
Events& All() {
    static auto& events = *new Events;
    return events;
}

const FrameHook s_beforeLayout{FramePhase::BeforeLayout, [] { All().WillLayout(); }};
const FrameHook s_layout{FramePhase::Layout, &Canvas::LayoutNow};
const FrameHook s_beforeDrawing{FramePhase::BeforeDrawing, [] { All().WillDraw(); }};
const ResetHook s_reset{[] {
    All().WillLayout.Clear();
    All().WillDraw.Clear();
}};

}  // namespace

DESCRIBE(Canvas, OverridesSorting, Order)
DESCRIBE(CanvasGroup, Alpha, IsInteractable, BlocksTouches, IgnoresParents, FadeTime)
DESCRIBE(Mask, Radius)
DESCRIBE(Graphic, Color, IsDrawn, IsTouchable, IsCutByMasks)

Canvas::Canvas() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Canvas = this;
    All().Canvases.push_back(this);
}
Canvas::~Canvas() { std::erase(All().Canvases, this); }

bool Canvas::IsRoot() const {
    const UiTransform* rect = Object().GetUiTransform();
    return rect != nullptr && rect->UiParent() == nullptr;
}
float Canvas::ScaleFactor() const {
    constexpr float LeastWidth = 1920;  // canvas units: the width that windows are made for
    return std::min(static_cast<float>(Screen::Height()) / Height, SafeArea::Get().Size.x / LeastWidth);
}
Event<>& Canvas::WillLayout() { return All().WillLayout; }
Event<>& Canvas::WillDraw() { return All().WillDraw; }

void Canvas::LayoutNow() {
    const ShortList<Canvas*> canvases(All().Canvases.begin(), All().Canvases.end());
    for (Canvas* canvas : canvases) {
        UiTransform* rect = canvas->Object().GetUiTransform();
        if (!canvas->IsRoot() || !canvas->Object().IsActiveInHierarchy()) continue;
        float scale = canvas->ScaleFactor();
        auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
        rect->SizeDelta = Vector2{width, height} / scale;
        if (rect->LocalScale() != Vector3{scale}) rect->SetLocalScale(Vector3{scale});
        if (rect->LocalPosition() != Vector3{width / 2, height / 2, 0})
            rect->SetLocalPosition({width / 2, height / 2, 0});
        UiLayout::Arrange(*rect);
    }
}

SceneObject* SceneObject::CreateCanvas(std::string name) {
    auto* object = new SceneObject(std::move(name));
    object->_transform = new UiTransform;
    object->Settle(nullptr, true);
    object->SetLayer(static_cast<int>(engine::Layer::UI));
    object->Add<Canvas>();
    return object;
}

CanvasGroup::CanvasGroup() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Group = this;
}
CanvasGroup::~CanvasGroup() = default;

float CanvasGroup::Now() { return Clock::RealTime(); }
float CanvasGroup::Progress() const { return FadeTime > 0 ? std::min((Now() - _switchedAt) / FadeTime, 1.0f) : 1; }
float CanvasGroup::Presence() const { return Object().IsActive() ? Progress() : 1 - Progress(); }
void CanvasGroup::TurnRound() { _switchedAt = Now() - (1 - Progress()) * FadeTime; }
Mask::Mask() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Mask = this;
}
Mask::~Mask() = default;
Graphic::Graphic() {
    if (UiTransform* rect = Object().GetUiTransform()) rect->Parts.Graphic = this;
}
Graphic::~Graphic() = default;
UiTransform& Graphic::Rect() const { return *Object().GetUiTransform(); }

}  // namespace engine
