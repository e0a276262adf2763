#include "engine/base/JsonTree.h"

#include "engine/base/JsonReader.h"

namespace engine {
namespace {

JsonValue ReadValue(JsonReader& reader, std::string_view text) {
    JsonValue value;
    switch (reader.Peek()) {
        case JsonReader::Kind::Object: {
            value.Is = JsonValue::Kind::Object;
            value.Line = reader.Line();
            std::size_t start = reader.Here().At;
            reader.BeginObject();
            std::string key;
            while (reader.NextKey(key)) {
                value.Members.push_back(ReadValue(reader, text));
                value.Members.back().Name = key;
            }
            value.Source = text.substr(start, reader.Here().At - start);
            return value;
        }
        case JsonReader::Kind::List: {
            value.Is = JsonValue::Kind::List;
            value.Line = reader.Line();
            std::size_t start = reader.Here().At;
            reader.BeginList();
            while (reader.NextItem()) value.Items.push_back(ReadValue(reader, text));
            value.Source = text.substr(start, reader.Here().At - start);
            return value;
        }
        default:
            break;
    }
    value.Line = reader.Line();
    std::size_t start = reader.Here().At;
    switch (reader.Peek()) {
        case JsonReader::Kind::Text:
            value.Is = JsonValue::Kind::Text;
            value.Text = reader.ReadText();
            break;
        case JsonReader::Kind::Number:
            value.Is = JsonValue::Kind::Number;
            value.Number = reader.ReadNumber();
            break;
        case JsonReader::Kind::Bool:
            value.Is = JsonValue::Kind::Bool;
            value.Flag = reader.ReadBool();
            break;
        default:
            reader.Skip();
    }
    value.Source = text.substr(start, reader.Here().At - start);
    return value;
}

}  // namespace

const JsonValue* JsonValue::Find(std::string_view name) const {
    for (auto member = Members.rbegin(); member != Members.rend(); ++member) {
        if (member->Name == name) return &*member;
    }
    return nullptr;
}

JsonValue JsonValue::Parse(std::string_view text, const std::string& file) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    JsonReader reader(text, file);
    JsonValue value = ReadValue(reader, text);
    reader.ReadEnd();
    return value;
}

}  // namespace engine
