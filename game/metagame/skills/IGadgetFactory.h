#pragma once
#include <memory>

namespace game {

class Gadget;
struct GadgetId;
struct GadgetState;

class IGadgetFactory {
public:
    virtual ~IGadgetFactory() = default;
    virtual bool Knows(GadgetId gadgetId) const = 0;                // a save may hold gadgets of another version
    virtual std::shared_ptr<Gadget> Create(GadgetId gadgetId) = 0;  // a new one, with its default skills
    virtual std::shared_ptr<Gadget> Create(const std::shared_ptr<GadgetState>& gadgetState) = 0;
};

}  // namespace game
