#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/common/Ids.h"

namespace game {

class Gadget;
class IGadgetFactory;
struct GadgetSetState;

/// A character's gadgets. One of each family can be equipped.
class GadgetSet {
public:
    GadgetSet(std::shared_ptr<GadgetSetState> state, IGadgetFactory* gadgetFactory);

    std::vector<std::shared_ptr<Gadget>> Gadgets() const;
    std::vector<std::string> GadgetFamilyIds() const;
    std::vector<std::shared_ptr<Gadget>> EquippedGadgets() const;  // in the order in which they were equipped
    std::shared_ptr<Gadget> FindGadget(GadgetId gadgetId) const;   // nullptr: none
    bool HasGadget(GadgetId gadgetId) const { return FindGadget(gadgetId) != nullptr; }
    bool IsGadgetEquipped(GadgetId gadgetId) const;
    std::vector<std::shared_ptr<Gadget>> GetGadgetsByFamily(GadgetFamilyId familyId) const;
    bool CanEquipGadget(GadgetId gadgetId) const;    // nothing of its family is equipped
    bool CanUnequipGadget(GadgetId gadgetId) const;  // something of its family is equipped

    std::shared_ptr<Gadget> AddGadget(GadgetId gadgetId);  // returns the existing one, if any
    void EquipGadget(GadgetId gadgetId);
    void UnequipGadget(GadgetId gadgetId);
    bool TryUnequipGadget(GadgetFamilyId gadgetFamilyId, GadgetId& unequippedGadgetId);

private:
    std::shared_ptr<Gadget> FindEquipped(GadgetFamilyId familyId) const;

    std::shared_ptr<GadgetSetState> _state;
    IGadgetFactory& _gadgetFactory;
};

}  // namespace game
