#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/storage/IDataSerializer.h"

namespace game {

/// Class names are short; a library name after a comma is accepted and ignored.
class JsonSerializer final : public Implements<IDataSerializer> {
    std::string Write(const Type& type, const void* value, Formatting formatting) override;
    void Read(const Type& type, void* value, std::string_view text) override;
};

}  // namespace game
