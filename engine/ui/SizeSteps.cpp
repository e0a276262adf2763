// Queries of play scripts for the size of things on the player's screen.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/container/Query.h"
#include "engine/program/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTransform.h"
#include "engine/ui/UiTree.h"

namespace engine {
namespace {

float Millimetres(float pixels) { return pixels / std::max(Device::DotsPerInch(), 1.0f) * 25.4f; }
std::string Figure(float millimetres) { return Format("{0:0.0}", millimetres); }

/// The area where a finger presses a button: everything that takes touches for it.
struct PressedArea {
    const SceneObject* Button;
    Vector2 Low, High;  // pixels
    bool IsRound;

    Vector2 Size() const { return High - Low; }
    float DistanceTo(const PressedArea& other) const {
        const Vector2 way = glm::abs((Low + High - other.Low - other.High) * 0.5f);
        if (IsRound && other.IsRound) return glm::length(way) - (Size().x + other.Size().x) / 2;
        const Vector2 between = glm::max(way - (Size() + other.Size()) * 0.5f, Vector2{0});
        return glm::length(between);
    }
};
const SceneObject* ButtonAt(const UiTransform* from) {
    for (const UiTransform* at = from; at != nullptr; at = at->UiParent()) {
        const bool isStick =
            !at->Object().GetAll<IDragHandler>().empty() || !at->Object().GetAll<IScrollHandler>().empty();
        if (isStick) return nullptr;
        if (!at->Object().GetAll<IPointerClickHandler>().empty() || !at->Object().GetAll<IPointerDownHandler>().empty())
            return &at->Object();
    }
    return nullptr;
}
std::vector<PressedArea> PressedAreas() {
    std::vector<PressedArea> areas;
    for (const UiTransform* node : UiTree::Touchable()) {
        const SceneObject* button = ButtonAt(node);
        if (button == nullptr || UiTree::OpacityOf(*node) < 0.1f) continue;
        Vector2 corners[4];
        node->Corners(corners);
        const UiTransform* hit = UiTree::Hit((corners[0] + corners[2]) * 0.5f);
        if (hit == nullptr || ButtonAt(hit) != button) continue;  // covered, or scrolled away
        const auto* image = dynamic_cast<const Image*>(node->Parts.Graphic);
        const Vector2 size = node->Size();
        const bool isRound = image != nullptr && size.x == size.y && image->Radius >= size.x / 2 - 1;
        const auto known = std::ranges::find(areas, button, &PressedArea::Button);
        if (known == areas.end()) {
            areas.push_back({button, corners[0], corners[2], isRound});
        } else {
            known->Low = glm::min(known->Low, corners[0]);
            known->High = glm::max(known->High, corners[2]);
        }
    }
    return areas;
}

std::vector<std::string> DescribeTight(IObjectResolver&, std::string_view) {
    constexpr float Narrow = 8, Near = 2, Rounding = 0.05f;  // mm
    const float whole = static_cast<float>(Screen::Width()) * 0.9f;
    std::vector<PressedArea> areas = PressedAreas();
    std::erase_if(areas, [=](const PressedArea& area) { return area.Size().x > whole; });  // those that react anywhere
    std::vector<std::string> found;
    for (const PressedArea& area : areas) {
        const PressedArea* next = nullptr;
        for (const PressedArea& other : areas) {
            if (&other == &area) continue;
            if (next == nullptr || area.DistanceTo(other) < area.DistanceTo(*next)) next = &other;
        }
        const float width = Millimetres(area.Size().x), height = Millimetres(area.Size().y);
        const float gap = next == nullptr ? Near : Millimetres(area.DistanceTo(*next));
        if (width >= Narrow - Rounding && gap >= Near - Rounding) continue;
        const std::string beside = next == nullptr ? "" : ", " + Figure(gap) + " from " + next->Button->Name();
        found.push_back(area.Button->Name() + ": " + Figure(width) + " x " + Figure(height) + beside);
    }
    return found;
}
const Query s_tight{"tight", "the buttons that are narrower than 8 mm, or closer than 2 mm to the next",
                    &DescribeTight};

std::vector<std::string> DescribeTiny(IObjectResolver&, std::string_view) {
    constexpr float Least = 2, Rounding = 0.05f;  // mm
    std::vector<std::string> found;
    for (const Text* text : UiTree::Texts()) {
        const UiTransform& place = text->Rect();
        const float scale = glm::length(Vector2(place.ToWorld({0, 1, 0}) - place.Position()));
        const float height = Millimetres(text->Size * scale);
        if (height >= Least - Rounding) continue;
        found.push_back(text->Object().Name() + ": " + Figure(height) + ", " + text->Value);
    }
    return found;
}
const Query s_tiny{"tiny", "the texts whose letters are less than 2 mm high", &DescribeTiny};

}  // namespace
}  // namespace engine
