/*
 * Turns the supported fields of a described settings object into JSON text and back by walking the
 * type's members at run time. Both directions ask IsSupported, so a field that is not written is
 * not read either. FieldNameConverter uses the same member lists to map a configuration type to a
 * prefixed field name and back.
 */
#include "game/services/remote/FirebaseSettings.h"

#include "engine/base/Format.h"
#include "engine/base/JsonReader.h"
#include "engine/base/JsonWriter.h"
#include "engine/base/Log.h"

namespace game {
namespace {

constexpr std::string_view PrefixName = "v3_";

bool IsSupported(const Type& type) {
    switch (type.Kind) {
        case TypeKind::Float:
        case TypeKind::Integer:
        case TypeKind::Text:
        case TypeKind::Bool:
        case TypeKind::Floats:
            return true;
        // A list counts by what it holds: whole numbers pass, a list of texts does not.
        case TypeKind::List:
            return type.Holder->Element().Kind == TypeKind::Integer;
        default:
            return false;
    }
}

/// The type of a field, or the type it points to.
const Type& Pointed(const Type& type) { return type.Kind == TypeKind::Pointer ? type.Holder->Element() : type; }

}  // namespace

std::string FirebaseSettings::GetSettings(const Type& type, const void* settings) {
    JsonObject text;
    for (const Member& member : type.Members()) {
        if (!IsSupported(member.GetType())) continue;
        text.AddJson(member.Name, WriteJson(member.GetType(), static_cast<const char*>(settings) + member.Offset));
    }
    return text.Text();
}

// Fields are overwritten one by one as they are read, so those set before an error keep their new
// values, and fields that the data lacks stay as they were.
void FirebaseSettings::ParseData(const Type& type, void* settings, std::string_view data) {
    try {
        JsonReader reader(data, "remote data");
        std::string name;
        reader.BeginObject();
        while (reader.NextKey(name)) {
            const Member* found = nullptr;
            for (const Member& member : type.Members()) {
                if (member.Name == name && IsSupported(member.GetType())) found = &member;
            }
            if (found != nullptr) {
                reader.Read(found->GetType(), static_cast<char*>(settings) + found->Offset);
            } else {
                // The value must be consumed as well, or the reader would not stand at the next
                // key.
                reader.Skip();
            }
        }
    } catch (const JsonError& error) {
        Log::Warning(Format("Error while parse remote data in {0} {1}", type.FullName(), error.what()));
    }
}

std::string FieldNameConverter::Name(const Type& type) const {
    for (const Member& member : _holder.Members()) {
        // Types are compared by address. A field Ads, or a pointer field of that name, gives
        // "v3_Ads".
        if (&Pointed(member.GetType()) == &type) return std::string(PrefixName) + std::string(member.Name);
    }
    return "none";
}

// Goes through Name, so if fields A and B share one type, "v3_A" finds it and "v3_B" gives
// nullptr.
const Type* FieldNameConverter::TypeOfName(std::string_view nameKey) const {
    for (const Member& member : _holder.Members()) {
        const Type& type = Pointed(member.GetType());
        if (Name(type) == nameKey) return &type;
    }
    return nullptr;
}

}  // namespace game
