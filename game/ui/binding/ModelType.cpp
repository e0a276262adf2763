#include "game/ui/binding/ModelType.h"

#include "engine/base/TypeName.h"

namespace game {

std::string ModelType::Name() const {
    std::string name = NameOf(Info);
    auto colon = name.rfind(':');
    return colon == std::string::npos ? name : name.substr(colon + 1);
}

}  // namespace game
