#include "game/ui/binding/ModelType.h"

#include "engine/base/TypeName.h"

namespace game {

std::string ModelType::Name() const { return ShortNameOf(Info); }

}  // namespace game
