#include "game/activities/outposts/OutpostArea.h"

#include <algorithm>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/units/damage/DestroyableProps.h"

namespace game {

DESCRIBE(OutpostArea, _id, destroyableProps)

namespace {

std::vector<IOutpostArea*>& Areas() {
    static std::vector<IOutpostArea*> s_areas;
    return s_areas;
}

}  // namespace

void OutpostArea::OnCreated() {
    SetActive(false);
    OutpostAreaStorage::Add(this);
    if (destroyableProps.empty()) {
        for (auto* props : Object().GetAllInChildren<DestroyableProps>(true)) destroyableProps.emplace_back(props);
    }
    for (const Ref<DestroyableProps>& props : destroyableProps) {
        props->Initialize(props->GetTransform().Position(), props->GetTransform().Rotation());
    }
}
void OutpostArea::OnDestroyed() { OutpostAreaStorage::Remove(this); }

void OutpostArea::SetActive(bool isVisible) {
    Object().SetActive(isVisible);
    if (!isVisible) return;
    for (const Ref<DestroyableProps>& props : destroyableProps) props->Restore();
}

void OutpostAreaStorage::Add(IOutpostArea* area) { Areas().push_back(area); }
void OutpostAreaStorage::Remove(IOutpostArea* area) { std::erase(Areas(), area); }
IOutpostArea* OutpostAreaStorage::Get(const OutpostId& id) {
    auto found = std::find_if(Areas().begin(), Areas().end(), [&](auto* area) { return area->Id() == id; });
    return found == Areas().end() ? nullptr : *found;
}

}  // namespace game
