/*
 * Keeps a process-wide table of text functions, keyed by type and name, and runs the matching one
 * when an attribute is constructed. Register must therefore come before the attribute; the texts
 * are fetched once and not refreshed.
 */
#include "game/common/StringDataSourceAttribute.h"

#include <map>

#include "engine/base/Type.h"
#include "game/common/log/DevLogs.h"

namespace game {

namespace {

// A local static is built on first use, so Register can be called while other globals are still
// being initialized.
std::map<std::pair<const Type*, std::string>, StringDataSourceAttribute::Source>& Sources() {
    static std::map<std::pair<const Type*, std::string>, StringDataSourceAttribute::Source> sources;
    return sources;
}

}  // namespace

bool StringDataSourceAttribute::Register(const Type& type, std::string_view methodName, Source source) {
    // A second registration under the same key returns false and leaves the first in place.
    return Sources().emplace(std::pair(&type, std::string(methodName)), source).second;
}

StringDataSourceAttribute::StringDataSourceAttribute(const Type& type, std::string_view methodName,
                                                     std::span<const std::string> parameters) {
    auto found = Sources().find({&type, std::string(methodName)});
    if (found == Sources().end()) {
        DevLogs::LogError("Public static method " + std::string(methodName) + " is not found in type " +
                          std::string(type.FullName()));
    } else {
        _data = found->second(parameters);
    }
}

}  // namespace game
