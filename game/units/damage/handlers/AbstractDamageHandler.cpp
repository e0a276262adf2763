/*
 * Implements insertion into the singly linked chain of damage handlers.
 */
#include "game/units/damage/handlers/AbstractDamageHandler.h"

#include <utility>

namespace game {

IDamageHandler* AbstractDamageHandler::SetNextHandler(std::shared_ptr<IDamageHandler> next) {
    std::shared_ptr<IDamageHandler> rest = std::exchange(NextHandler, std::move(next));
    // The old rest was detached first, so Last() finds the end of the inserted part: putting B
    // into A-C gives A-B-C.
    if (NextHandler != nullptr && rest != nullptr) NextHandler->Last()->SetNextHandler(std::move(rest));
    return Last();
}

}  // namespace game
