#include "game/common/Binding.h"

#include <algorithm>
#include <map>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"

namespace game {
namespace {

struct Known {
    Binding::Call Bind = nullptr;
    Binding::Call StandIn = nullptr;
    bool IsInstalled = false;
};
std::map<std::string, Known, std::less<>>& All() {
    static std::map<std::string, Known, std::less<>> all;
    return all;
}
std::vector<std::string> s_standIns;
std::vector<std::string> s_missing;

void Note(std::vector<std::string>& names, std::string_view name) {
    if (std::find(names.begin(), names.end(), name) == names.end()) names.emplace_back(name);
}

template <class Test> std::vector<std::string> NamesOf(Test test) {
    std::vector<std::string> names;
    for (const auto& [name, known] : All()) {
        if (test(known)) names.push_back(name);
    }
    return names;
}

}  // namespace

Binding::Binding(std::string_view service, Call bind, bool isStandIn) {
    Known& known = All()[std::string(service)];
    Call& call = isStandIn ? known.StandIn : known.Bind;
    if (call != nullptr) Log::Error(std::string(service) + " is bound twice");
    call = bind;
}

void Binding::Install(std::string_view service, LifetimeScopeBuilder& builder) {
    auto found = All().find(service);
    if (found == All().end()) {
        throw InvalidOperationError("An installer names " + std::string(service) + ", but there is no BINDING(" +
                                    std::string(service) + ")");
    }
    Known& known = found->second;
    known.IsInstalled = true;
    if (known.Bind == nullptr) Note(s_standIns, service);
    (known.Bind != nullptr ? known.Bind : known.StandIn)(builder);
}

const std::vector<std::string>& Binding::StandIns() { return s_standIns; }
const std::vector<std::string>& Binding::Missing() { return s_missing; }
std::vector<std::string> Binding::Forgotten() {
    return NamesOf([](const Known& known) { return !known.IsInstalled; });
}
std::vector<std::string> Binding::Superfluous() {
    return NamesOf([](const Known& known) { return known.Bind != nullptr && known.StandIn != nullptr; });
}

}  // namespace game
