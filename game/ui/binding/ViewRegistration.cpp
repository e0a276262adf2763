/*
 * Keeps the table of view entries by name, filled by ViewRegistration objects and searched by the
 * view factories.
 */
#include "game/ui/binding/ViewRegistration.h"

#include <map>
#include <utility>

namespace game {
namespace {

std::map<std::string, ViewEntry>& All() {
    // Made on first use, so static registrations in different files can run in any order, and
    // never freed, so it stays usable while static objects are destroyed.
    static auto& entries = *new std::map<std::string, ViewEntry>;
    return entries;
}

}  // namespace

void ViewEntry::Register(ViewEntry entry) {
    std::string name = entry.Name;
    // Registering a name again replaces its entry.
    All()[name] = std::move(entry);
}
const ViewEntry* ViewEntry::Find(const std::string& name) {
    auto found = All().find(name);
    return found == All().end() ? nullptr : &found->second;
}

std::vector<std::string> ViewEntry::NamesOf(ViewKind kind) {
    std::vector<std::string> names;
    for (const auto& [name, entry] : All()) {
        if (entry.Kind == kind) names.push_back(name);
    }
    return names;
}

}  // namespace game
