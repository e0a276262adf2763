#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/storage/IGameStateSerializer.h"

namespace game {

/// Failures are logged and thrown as a SerializationError; an object is never left half read.
class GameStateSerializer final : public Implements<IGameStateSerializer> {
    std::string Serialize(const Type& type, const void* obj) override;
    void DeserializeInto(const Type& type, void* value, std::string_view bytes) override;
};

}  // namespace game
