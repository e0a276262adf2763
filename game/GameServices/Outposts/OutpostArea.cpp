#include "game/GameServices/Outposts/OutpostArea.h"

#include <algorithm>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(OutpostArea, _id)

namespace {

std::vector<IOutpostArea*>& Areas() {
    static std::vector<IOutpostArea*> s_areas;
    return s_areas;
}

}  // namespace

void OutpostArea::OnCreated() {
    SetActive(false);
    OutpostAreaStorage::Add(this);
}
void OutpostArea::OnDestroyed() { OutpostAreaStorage::Remove(this); }

void OutpostArea::SetActive(bool isVisible) { Object().SetActive(isVisible); }

void OutpostAreaStorage::Add(IOutpostArea* area) { Areas().push_back(area); }
void OutpostAreaStorage::Remove(IOutpostArea* area) { std::erase(Areas(), area); }
IOutpostArea* OutpostAreaStorage::Get(const OutpostId& id) {
    auto found = std::find_if(Areas().begin(), Areas().end(), [&](auto* area) { return area->Id() == id; });
    return found == Areas().end() ? nullptr : *found;
}

}  // namespace game
