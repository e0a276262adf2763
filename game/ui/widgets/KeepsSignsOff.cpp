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

void KeepsSignsOff::AddBoxes(const UiTransform& space, float room, std::vector<Rect>& boxes) {
    for (const KeepsSignsOff* box : Shown()) {
        Vector2 corners[4], low{0}, high{0};
        box->GetTransform().AsUi()->Corners(corners);
        space.ScreenToLocal(corners[0], low);
        space.ScreenToLocal(corners[2], high);
        boxes.push_back({low - room, high - low + 2 * room});
    }
}

}  // namespace game
