#include "engine/base/JsonWriter.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/base/Color.h"
#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/Quaternion.h"
#include "engine/base/TextId.h"

namespace engine {
namespace {

template <class Float> std::string NumberText(Float number) {
    if (!std::isfinite(number)) return "null";  // JSON has no infinite numbers
    char text[40];
    return {text, std::to_chars(text, text + sizeof(text), number).ptr};
}

class Writer {
public:
    explicit Writer(const JsonStyle& style) : _style(style) {}
    std::string Text;

    void Write(const Type& type, const void* value) {
        void* object = const_cast<void*>(value);  // the tables read and write; here they only read
        switch (type.Kind) {
            case TypeKind::Bool:
                Text += *static_cast<const bool*>(value) ? "true" : "false";
                return;
            case TypeKind::Integer:
                return WriteInteger(type, value);
            case TypeKind::Float:
                Text += type.Size == sizeof(float) ? NumberText(*static_cast<const float*>(value))
                                                   : NumberText(*static_cast<const double*>(value));
                return;
            case TypeKind::Floats:
                return WriteFloats(type, static_cast<const float*>(value));
            case TypeKind::Text:
                Text += JsonText(*static_cast<const std::string*>(value));
                return;
            case TypeKind::Enum:
                return WriteEnum(type, value);
            case TypeKind::Id: {
                auto text = static_cast<const TextId*>(value)->Value();
                Text += text ? JsonText(*text) : "null";
                return;
            }
            case TypeKind::Record:
                return WriteRecord(type, object, false);
            case TypeKind::List:
                return WriteList(type, object);
            case TypeKind::Map:
                return WriteMap(type, object);
            case TypeKind::Optional:
                if (void* held = type.Holder->Get(object)) return Write(type.Holder->Element(), held);
                Text += "null";
                return;
            case TypeKind::Pointer:
            case TypeKind::Reference:
            case TypeKind::Owner:
                return WritePointer(type, object);
            case TypeKind::Plain:
                return WritePlain(type, value);
        }
    }

private:
    void Begin(char bracket) {
        Text += bracket;
        ++_level;
        _isFirst = true;
    }
    void NextPart() {
        if (!_isFirst) Text += ',';
        _isFirst = false;
        NewLine();
    }
    void End(char bracket) {
        --_level;
        if (!_isFirst) NewLine();
        _isFirst = false;
        Text += bracket;
    }
    void NewLine() {
        if (_style.Indent > 0) Text.append("\n").append(static_cast<std::size_t>(_style.Indent * _level), ' ');
    }
    void Key(std::string_view name) {
        NextPart();
        Text += JsonText(name);
        Text += _style.Indent > 0 ? ": " : ":";
    }

    void WriteInteger(const Type& type, const void* value) {
        std::int64_t number = type.IntegerAt(value);
        Text += type.IsSigned ? std::to_string(number) : std::to_string(static_cast<std::uint64_t>(number));
    }

    void WriteEnum(const Type& type, const void* value) {
        std::int64_t number = type.IntegerAt(value);
        if (_style.NumbersForEnums) {
            Text += std::to_string(number);
            return;
        }
        std::string_view name = type.NameOfValue(number);
        if (!name.empty()) {
            Text += JsonText(name);
            return;
        }
        std::string flags;  // a sum of flags has a name for each
        std::int64_t rest = number;
        for (const EnumValue& known : type.Values()) {
            if (known.Value == 0 || (number & known.Value) != known.Value) continue;
            flags += (flags.empty() ? "" : ", ") + std::string(known.Name);
            rest &= ~known.Value;
        }
        Text += rest == 0 && !flags.empty() ? JsonText(flags) : std::to_string(number);
    }

    void WriteFloats(const Type& type, const float* values) {
        std::size_t count = type.Size / sizeof(float);
        float ordered[16];
        std::memcpy(ordered, values, type.Size);
        if (type.Info() == typeid(Quaternion)) {
            const auto& rotation = *reinterpret_cast<const Quaternion*>(values);
            float parts[] = {rotation.x, rotation.y, rotation.z, rotation.w};
            std::memcpy(ordered, parts, sizeof(parts));
        }
        for (std::size_t i = 0; i < count; ++i) Text += (i == 0 ? "[" : ",") + NumberText(ordered[i]);
        Text += ']';
    }

    bool IsNull(const Type& type, void* value) {
        switch (type.Kind) {
            case TypeKind::Optional:
            case TypeKind::Pointer:
            case TypeKind::Reference:
            case TypeKind::Owner:
                return type.Holder->Get(value) == nullptr;
            case TypeKind::Id:
                return static_cast<const TextId*>(value)->IsMissing();
            default:
                return false;
        }
    }

    void WriteRecord(const Type& type, void* object, bool named) {
        Begin('{');
        if (named) {
            Key("$type");
            Text += JsonText(type.Name());
        }
        for (const Member& member : type.Members()) {
            void* value = static_cast<char*>(object) + member.Offset;
            const Type& memberType = member.GetType();
            if (IsNull(memberType, value)) continue;
            Key(member.Name);
            Write(memberType, value);
        }
        End('}');
    }

    void WriteList(const Type& type, void* list) {
        const Type& element = type.Holder->Element();
        Begin('[');
        for (std::size_t i = 0; i < type.Holder->Count(list); ++i) {
            NextPart();
            Write(element, type.Holder->At(list, i));
        }
        End(']');
    }

    void WriteMap(const Type& type, void* map) {
        const HolderAccess& access = *type.Holder;
        const Type& keyType = access.Key();
        Begin('{');
        for (std::size_t i = 0; i < access.Count(map); ++i) {
            Writer key({});
            key.Write(keyType, access.KeyAt(map, i));
            NextPart();
            Text += key.Text.starts_with('"') ? key.Text : JsonText(key.Text);
            Text += _style.Indent > 0 ? ": " : ":";
            Write(access.Element(), access.At(map, i));
        }
        End('}');
    }

    void WritePointer(const Type& type, void* holder) {
        const Type& declared = type.Holder->Element();
        void* object = type.Holder->Get(holder);
        if (object == nullptr) {
            Text += "null";
            return;
        }
        if (type.Kind != TypeKind::Owner && _style.NameOf != nullptr) {
            std::string name = _style.NameOf(declared, object);
            if (!name.empty()) {
                Text += JsonText(name);
                return;
            }
        }
        const Type& real = declared.TypeOfObject(object);
        if (&real != &declared) object = declared.Class->WholeOf(object);
        if (real.Kind == TypeKind::Record) {
            if (_level > 200) throw InvalidOperationError("An object that contains itself can't be written");
            WriteRecord(real, object, &real != &declared);
        } else {
            Write(real, object);
        }
    }

    void WritePlain(const Type& type, const void* value) {
        const std::type_info& info = type.Info();
        if (info == typeid(Color)) {
            const auto& color = *static_cast<const Color*>(value);
            Text += "[" + NumberText(color.R) + "," + NumberText(color.G) + "," + NumberText(color.B) + "," +
                    NumberText(color.A) + "]";
        } else if (info == typeid(DateTime)) {
            Text += JsonText(static_cast<const DateTime*>(value)->ToText());
        } else if (info == typeid(TimeSpan)) {
            Text += JsonText(static_cast<const TimeSpan*>(value)->ToText());
        } else {
            throw InvalidOperationError(std::string(type.Name()) + " can't be written: it is not described");
        }
    }

    JsonStyle _style;
    int _level = 0;
    bool _isFirst = true;
};

}  // namespace

std::string JsonNumber(double number) { return NumberText(number); }
std::string JsonNumber(float number) { return NumberText(number); }

std::string JsonText(std::string_view text) {
    std::string quoted = "\"";
    for (char c : text) {
        switch (c) {
            case '"':
                quoted += "\\\"";
                break;
            case '\\':
                quoted += "\\\\";
                break;
            case '\n':
                quoted += "\\n";
                break;
            case '\r':
                quoted += "\\r";
                break;
            case '\t':
                quoted += "\\t";
                break;
            default:
                if (static_cast<unsigned char>(c) < ' ') {
                    char code[8];
                    std::snprintf(code, sizeof(code), "\\u%04x", c);
                    quoted += code;
                } else {
                    quoted += c;
                }
        }
    }
    return quoted + '"';
}

JsonObject& JsonObject::AddJson(std::string_view name, std::string_view json) {
    if (!_members.empty()) _members += ',';
    _members.append(JsonText(name)).append(":").append(json);
    return *this;
}

std::string WriteJson(const Type& type, const void* value, const JsonStyle& style) {
    Writer writer(style);
    writer.Write(type, value);
    return std::move(writer.Text);
}

}  // namespace engine
