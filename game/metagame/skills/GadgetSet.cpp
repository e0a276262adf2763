/*
 * Manages one character's gadgets on top of a shared GadgetSetState, which keeps held gadgets as
 * states and equipped ones as a separate list of ids. Queries wrap the states in new Gadget
 * objects, so two calls give different pointers over the same data. Gadgets unknown to the factory
 * are left out of the results but stay in the state. Changes go straight into the state, and
 * saving is left to the caller.
 */
#include "game/metagame/skills/GadgetSet.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/metagame/skills/Gadget.h"
#include "game/metagame/skills/IGadgetFactory.h"
#include "game/metagame/state/CharacterStates.h"

namespace game {

GadgetSet::GadgetSet(std::shared_ptr<GadgetSetState> state, IGadgetFactory* gadgetFactory)
    : _state(AssertUtils::NotNull(state, "state")),
      _gadgetFactory(AssertUtils::NotNull(gadgetFactory, "gadgetFactory")) {}

std::vector<std::shared_ptr<Gadget>> GadgetSet::Gadgets() const {
    std::vector<std::shared_ptr<Gadget>> gadgets;
    for (const auto& state : _state->Gadgets) {
        if (_gadgetFactory.Knows(state->Id)) gadgets.push_back(_gadgetFactory.Create(state));
    }
    return gadgets;
}

// Lists each family once, in the order first met: gadgets of families F, G, F give F, G.
std::vector<std::string> GadgetSet::GadgetFamilyIds() const {
    std::vector<std::string> families;
    for (const auto& gadget : Gadgets()) {
        std::string family(gadget->FamilyId().Text());
        if (std::find(families.begin(), families.end(), family) == families.end()) families.push_back(family);
    }
    return families;
}

// Skips an equipped id whose gadget is unknown or not held.
std::vector<std::shared_ptr<Gadget>> GadgetSet::EquippedGadgets() const {
    std::vector<std::shared_ptr<Gadget>> equipped;
    for (GadgetId gadgetId : _state->EquippedGadgets) {
        if (std::shared_ptr<Gadget> gadget = FindGadget(gadgetId)) equipped.push_back(gadget);
    }
    return equipped;
}

// The Knows test comes first because a gadget reads its family and default skills from the
// configuration, which needs an entry for the id.
std::shared_ptr<Gadget> GadgetSet::FindGadget(GadgetId gadgetId) const {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    if (!_gadgetFactory.Knows(gadgetId)) return nullptr;
    for (const auto& state : _state->Gadgets) {
        if (state->Id == gadgetId) return _gadgetFactory.Create(state);
    }
    return nullptr;
}

// Looks at the stored ids alone, so it can be true for an id that EquippedGadgets() skips.
bool GadgetSet::IsGadgetEquipped(GadgetId gadgetId) const {
    AssertUtils::NotEmpty(gadgetId, "gadgetId");
    const auto& equipped = _state->EquippedGadgets;
    return std::find(equipped.begin(), equipped.end(), gadgetId) != equipped.end();
}

std::vector<std::shared_ptr<Gadget>> GadgetSet::GetGadgetsByFamily(GadgetFamilyId familyId) const {
    std::vector<std::shared_ptr<Gadget>> gadgets = Gadgets();
    std::erase_if(gadgets, [&](const auto& gadget) { return gadget->FamilyId() != familyId; });
    return gadgets;
}

// Returns the earliest equipped gadget of the family, or nullptr if there is none.
std::shared_ptr<Gadget> GadgetSet::FindEquipped(GadgetFamilyId familyId) const {
    for (const auto& gadget : EquippedGadgets()) {
        if (gadget->FamilyId() == familyId) return gadget;
    }
    return nullptr;
}

// The gadget must also be held. One that is already equipped gives false, since it occupies its
// own family.
bool GadgetSet::CanEquipGadget(GadgetId gadgetId) const {
    std::shared_ptr<Gadget> gadget = FindGadget(gadgetId);
    return gadget != nullptr && FindEquipped(gadget->FamilyId()) == nullptr;
}

bool GadgetSet::CanUnequipGadget(GadgetId gadgetId) const {
    std::shared_ptr<Gadget> gadget = FindGadget(gadgetId);
    return gadget != nullptr && FindEquipped(gadget->FamilyId()) != nullptr;
}

std::shared_ptr<Gadget> GadgetSet::AddGadget(GadgetId gadgetId) {
    if (std::shared_ptr<Gadget> known = FindGadget(gadgetId)) return known;
    std::shared_ptr<Gadget> gadget = _gadgetFactory.Create(gadgetId);
    // Stores the same state object the returned gadget uses, so later changes made through that
    // gadget stay in the set. The gadget isn't equipped by this.
    _state->Gadgets.push_back(gadget->State());
    return gadget;
}

// Throws if the gadget isn't held or its family is taken; this check keeps a family from getting a
// second equipped gadget here. Appending preserves the order of equipping.
void GadgetSet::EquipGadget(GadgetId gadgetId) {
    if (!CanEquipGadget(gadgetId)) {
        throw InvalidOperationError(Format("The gadget with id {0} can't be equipped now", *gadgetId.Value()));
    }
    _state->EquippedGadgets.push_back(gadgetId);
}

void GadgetSet::UnequipGadget(GadgetId gadgetId) {
    if (!CanUnequipGadget(gadgetId)) {
        throw InvalidOperationError(Format("The gadget with id {0} can't be unequipped now", *gadgetId.Value()));
    }
    std::erase(_state->EquippedGadgets, gadgetId);
}

// With nothing of the family equipped it returns false and sets the output to an empty id;
// otherwise the output names the gadget removed.
bool GadgetSet::TryUnequipGadget(GadgetFamilyId gadgetFamilyId, GadgetId& unequippedGadgetId) {
    AssertUtils::NotEmpty(gadgetFamilyId, "gadgetFamilyId");
    std::shared_ptr<Gadget> equipped = FindEquipped(gadgetFamilyId);
    unequippedGadgetId = equipped != nullptr ? equipped->Id() : GadgetId{};
    return equipped != nullptr && std::erase(_state->EquippedGadgets, unequippedGadgetId) > 0;
}

}  // namespace game
