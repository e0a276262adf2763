#include "engine/base/JsonMerge.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/JsonReader.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

constexpr int DeepestNesting = 100;

Json Parse(std::string_view text) {
    try {
        Json parsed = Json::parse(
            text.begin(), text.end(),
            [](int depth, Json::parse_event_t, Json&) {
                if (depth > DeepestNesting) throw JsonError("It is nested too deep");
                return true;
            },
            true, true);  // with exceptions; comments are ignored
        if (!parsed.is_object()) throw JsonError("An object is expected");
        return parsed;
    } catch (const Json::exception& error) {
        throw JsonError(error.what());
    }
}

/// The member that identifies an entry of a list; "" if there is none.
std::string NamingMember(const Json& entry) {
    if (!entry.is_object()) return "";
    if (entry.contains("Id")) return "Id";
    for (const auto& [key, value] : entry.items()) {
        if (key != "$type") return value.is_structured() ? "" : key;
    }
    return "";
}
std::string NameOf(const Json& entry) {
    std::string member = NamingMember(entry);
    if (member.empty()) return "";
    const Json& name = entry[member];
    return name.is_string() ? name.get<std::string>() : name.dump();
}

Json NumberFrom(const std::string& text) {
    Json number = Json::parse(text, nullptr, false);
    if (!number.is_number()) throw JsonError("\"" + text + "\" is not a number, though the list's entries go by one");
    return number;
}

void Merge(Json& target, const Json& change);

void MergeList(Json& list, const Json& change) {
    const std::string member = list.empty() ? "" : NamingMember(list.front());
    const bool isNumbered = !member.empty() && list.front()[member].is_number();
    for (const auto& [name, value] : change.items()) {
        auto found = std::find_if(list.begin(), list.end(), [&](const Json& entry) { return NameOf(entry) == name; });
        if (value.is_null()) {
            if (found != list.end()) list.erase(found);
        } else if (found != list.end()) {
            Merge(*found, value);
        } else {
            Json added = value;
            if (!member.empty() && added.is_object() && !added.contains(member)) {
                added[member] = isNumbered ? NumberFrom(name) : Json(name);
            }
            list.push_back(std::move(added));
        }
    }
}

void Merge(Json& target, const Json& change) {
    if (!change.is_object() || (!target.is_object() && !target.is_array())) {
        target = change;
        return;
    }
    if (target.is_array()) return MergeList(target, change);
    if (change.contains("$type") && change["$type"] != target.value("$type", Json())) {
        target = change;
        return;
    }
    for (const auto& [name, value] : change.items()) {
        if (value.is_null()) {
            target.erase(name);
        } else {
            Merge(target[name], value);
        }
    }
}

}  // namespace

std::string MergeJson(std::string_view document, std::string_view change) {
    Json merged = Parse(document);
    Merge(merged, Parse(change));
    return merged.dump();
}

std::string PlainJson(std::string_view document) { return Parse(document).dump(); }

}  // namespace engine
