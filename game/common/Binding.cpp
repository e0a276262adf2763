/*
 * Keeps a table from service names to the functions that bind them. BINDING objects fill it during
 * static initialization; Install() later looks a name up, marks it and runs its function.
 * Forgotten() lists the names still unmarked, so it is meaningful only after the installers have
 * run.
 */
#include "game/common/Binding.h"

#include <map>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"

namespace game {
namespace {

struct Known {
    Binding::Call Bind;
    bool IsInstalled = false;
};
std::map<std::string, Known, std::less<>>& All() {
    // Created on first use, because static objects in different source files are initialized in no
    // fixed order.
    static std::map<std::string, Known, std::less<>> all;
    return all;
}

}  // namespace

Binding::Binding(std::string_view service, Call bind) {
    // The first binding of a name stays in force; a second is logged and dropped.
    if (!All().emplace(service, Known{bind}).second) Log::Error(std::string(service) + " is bound twice");
}

void Binding::Install(std::string_view service, LifetimeScopeBuilder& builder) {
    const auto found = All().find(service);
    if (found == All().end()) {
        throw InvalidOperationError("An installer names " + std::string(service) + ", but there is no BINDING(" +
                                    std::string(service) + ")");
    }
    found->second.IsInstalled = true;
    found->second.Bind(builder);
}

std::vector<std::string> Binding::Forgotten() {
    std::vector<std::string> names;
    for (const auto& [name, known] : All()) {
        if (!known.IsInstalled) names.push_back(name);
    }
    return names;
}

}  // namespace game
