#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/storage/IDataSerializer.h"

namespace game {

/// Names of classes are short; a library's name behind a comma is accepted and ignored.
class JsonSerializer final : public Implements<IDataSerializer> {
    std::string Write(const Type& type, const void* value, Formatting formatting) override;
    void Read(const Type& type, void* value, std::string_view text) override;
};

}  // namespace game
