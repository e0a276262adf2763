#include "engine/animation/StateBehaviour.h"

#include <map>

#include "engine/base/Errors.h"

namespace engine {

namespace {

std::map<std::string_view, StateBehaviourKind::Make>& Kinds() {
    static std::map<std::string_view, StateBehaviourKind::Make> kinds;
    return kinds;
}

}  // namespace

StateBehaviourKind::StateBehaviourKind(std::string_view word, Make make) { Kinds()[word] = make; }

StateBehaviourKind::Make StateBehaviourKind::Find(std::string_view word) {
    auto found = Kinds().find(word);
    return found == Kinds().end() ? nullptr : found->second;
}

}  // namespace engine
