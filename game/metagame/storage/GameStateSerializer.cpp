#include "game/metagame/storage/GameStateSerializer.h"

#include "engine/base/Format.h"
#include "engine/base/MessagePack.h"
#include "game/common/Binding.h"
#include "game/common/log/DevLogs.h"
#include "game/metagame/storage/SaveFormat.h"

namespace game {

BINDING(GameStateSerializer) { builder.BindInterfacesTo<GameStateSerializer>(); }

namespace {

[[noreturn]] void Fail(const std::string& message) {
    DevLogs::LogError(message);
    throw SerializationError(message);
}

}  // namespace

std::string GameStateSerializer::Serialize(const Type& type, const void* obj) {
    try {
        MessagePackWriter writer;
        WriteSaved(type, obj, writer);
        return writer.Take();
    } catch (const Error& error) {
        Fail(Format("An error has occurred while serializing object. Error message: {0}, Type: {1}, Object: {2}",
                    error.what(), type.FullName(), type.FullName()));
    }
}

void GameStateSerializer::DeserializeInto(const Type& type, void* value, std::string_view bytes) {
    try {
        MessagePackReader reader(bytes);
        if (type.Kind == TypeKind::Record && reader.TryReadNil()) throw MessagePackError("There is no object");
        ReadSaved(type, value, reader);
    } catch (const Error& error) {
        Fail(Format("An error has occurred while deserializing data. Error message: {0}, Type: {1}, Data: {2}",
                    error.what(), type.FullName(), "bytes"));
    }
}

}  // namespace game
