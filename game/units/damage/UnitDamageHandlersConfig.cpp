/*
 * Supplies the default names of handler builders, taken from their class names.
 */
#include "game/units/damage/UnitDamageHandlersConfig.h"

#include <typeinfo>

#include "engine/base/TypeName.h"
#include "engine/container/ObjectResolver.h"
#include "game/units/damage/IDamageHandler.h"

namespace game {

DESCRIBE(UnitDamageHandlersConfig, Handlers)

std::string AbstractDamageHandlerBuilder::Name() const {
    // typeid on *this sees the derived class, so CanTakeDamageHandlerBuilder yields CanTakeDamage.
    // A name without the suffix stays whole.
    std::string name = ShortNameOf(typeid(*this));
    std::size_t end = name.find("HandlerBuilder");
    return end == std::string::npos ? name : name.substr(0, end);
}

}  // namespace game
