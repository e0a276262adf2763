#include "game/GOAP/Core/Agent/AgentRuntimeDataProvider.h"

namespace game {

void* AgentRuntimeDataProvider::Find(std::string_view key, std::type_index type) const {
    const Item* item = _dataStorage.Find(std::string(key));
    if (item == nullptr) {
        throw KeyNotFoundError("Key " + std::string(key) + " not exist in agent data provider!");
    }
    if (item->Type != type) throw InvalidCastError("\"" + std::string(key) + "\" is of another type");
    return item->Value;
}

}  // namespace game
