#include "game/ui/widgets/KeepsSignsOff.h"

namespace game {
namespace {

std::vector<const KeepsSignsOff*>& Shown() {
    static auto& boxes = *new std::vector<const KeepsSignsOff*>;
    return boxes;
}

}  // namespace

DESCRIBE(KeepsSignsOff)

void KeepsSignsOff::OnEnabled() { Shown().push_back(this); }
void KeepsSignsOff::OnDisabled() { std::erase(Shown(), this); }

std::vector<Rect> KeepsSignsOff::Boxes(const UiTransform& space, float room) {
    std::vector<Rect> boxes;
    for (const KeepsSignsOff* box : Shown()) {
        Vector2 corners[4], low{0}, high{0};
        box->GetTransform().AsUi()->Corners(corners);
        space.ScreenToLocal(corners[0], low);
        space.ScreenToLocal(corners[2], high);
        boxes.push_back({low - room, high - low + 2 * room});
    }
    return boxes;
}
bool KeepsSignsOff::IsCovered(const Rect& box, const Rect& by) {
    return by.Min.x < box.Max().x && by.Max().x > box.Min.x && by.Min.y < box.Max().y && by.Max().y > box.Min.y;
}

}  // namespace game
