#include "game/metagame/storage/JsonSerializer.h"

#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/scene/Assets.h"
#include "game/common/Binding.h"

namespace game {

BINDING(JsonSerializer) { builder.BindInterfacesTo<JsonSerializer>(); }

namespace {

struct References final : JsonReferences {
    void* Find(const Type& wanted, std::string_view text) override { return Assets::TryLoad(wanted, text); }
    const Type* FindClass(std::string_view name, const Type& declared) override {
        auto comma = name.find(',');
        std::string typeName(name.substr(0, comma));
        std::string_view assemblyName = comma == std::string_view::npos ? "" : name.substr(comma + 1);
        const Type* found = FindType(typeName, declared);
        if (found != nullptr) return found;
        throw JsonError("Can't resolve type for assemblyName:" + std::string(assemblyName) + ", typeName:" + typeName);
    }
};

}  // namespace

std::string JsonSerializer::Write(const Type& type, const void* value, Formatting formatting) {
    JsonStyle style;
    style.Indent = formatting == Formatting::Indented ? 2 : 0;
    return WriteJson(type, value, style);
}

void JsonSerializer::Read(const Type& type, void* value, std::string_view text) {
    References references;
    ReadJson(text, std::string(type.Name()), type, value, &references);
}

}  // namespace game
