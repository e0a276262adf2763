#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/storage/IGameStateSerializer.h"

namespace game {

/// What fails is said in the log and thrown as a SerializationError; there is never half an object.
class GameStateSerializer final : public Implements<IGameStateSerializer> {
    std::string Serialize(const Type& type, const void* obj) override;
    void DeserializeInto(const Type& type, void* value, std::string_view bytes) override;
};

}  // namespace game
