#pragma once
#include <memory>
#include <vector>

namespace game {

class Gadget;
struct CharacterId;
struct GadgetId;

class IGadgetService {
public:
    virtual ~IGadgetService() = default;
    virtual bool IsGadgetObtained(GadgetId gadgetId) = 0;
    virtual void ForceEquipGadget(GadgetId gadgetId) = 0;  // replaces the equipped one of its family; saves
    virtual std::vector<std::shared_ptr<Gadget>> GetGadgets(CharacterId characterId) = 0;
};

}  // namespace game
