#pragma once
#include <memory>

namespace game {

class Gadget;
struct GadgetId;
struct SkillId;

/// Finds gadgets that the player has; nullptr: none.
class IGadgetProvider {
public:
    virtual ~IGadgetProvider() = default;
    virtual std::shared_ptr<Gadget> Find(GadgetId gadgetId) = 0;
    virtual std::shared_ptr<Gadget> Find(SkillId skillId) = 0;
};

}  // namespace game
