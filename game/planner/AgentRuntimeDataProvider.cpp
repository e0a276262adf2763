/*
 * Looks up an agent's named objects and checks their type before the untyped pointer goes back to
 * Get.
 */
#include "game/planner/AgentRuntimeDataProvider.h"

namespace game {

void* AgentRuntimeDataProvider::Find(std::string_view key, std::type_index type) const {
    const auto found = _dataStorage.find(key);
    if (found == _dataStorage.end()) {
        throw KeyNotFoundError("Key " + std::string(key) + " not exist in agent data provider!");
    }
    const Item& item = found->second;
    // The type must match exactly: an object set as a derived class can't be fetched as its base.
    if (item.Type != type) throw InvalidCastError("\"" + std::string(key) + "\" is of another type");
    return item.Value;
}

}  // namespace game
